using Borvane.Engine;
using Borvane.Game.Abilities;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using Borvane.Protocol.Matchmaking;
using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;

namespace Borvane.Tests.Game;

public sealed class CatalogueTests : IDisposable
{
    private readonly World world = new(new WorldOptions { Content = GameContent.All, Seed = 1 });
    private readonly ItemRepository items;

    public CatalogueTests()
    {
        items = world.Assets.Get<ItemRepository>("items");
        world.Run(() => world.Assets.All<NetworkedScriptableObjects>("NetworkedObject")[0].Use());
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void Every_item_survives_the_conversion_to_the_backend_and_back() => world.Run(() =>
    {
        foreach (var item in items.Values)
        {
            var asset = Asset.Parser.ParseFrom(item.GenerateEmbeddedAsset(3).ToByteArray());

            var owned = asset.ToInventoryItem(items);

            Assert.Same(item, owned.ItemData);
            Assert.Equal((3, item.TokenFungibility), (owned.Quantity, owned.TokenFungibility));
            Assert.Equal(asset.AssetId, owned.ToAsset().AssetId);
        }
    });

    [Theory]
    [InlineData(60, 1, true)]
    [InlineData(66, 1, true)]
    [InlineData(70, 2, true)]
    [InlineData(59, 1, false)]
    public void A_grenade_gets_the_points_of_the_first_range_that_has_its_damage(float damage, int points, bool isKnown) => world.Run(() =>
    {
        var config = world.Assets.Get<GadgetProjectileAbilityStatsConfig>("gadget_points");

        Assert.Equal(isKnown, config.TryConvertToPoints(GadgetProjectileAbilityStatsConfig.Stat.Damage, damage, out var found));
        Assert.Equal(points, found);
    });

    [Fact]
    public void Every_perk_except_the_best_has_a_blueprint_for_its_upgrade() => world.Run(() =>
    {
        var upgrades = world.Assets.Get<PerkRepository>("perk_upgrades");
        var perk = (AbilityItemData)items["id_item_perk_ace_invigorated_01"];
        var steps = 0;
        for (; upgrades.TryGetUpgradeRecipe(perk, out var upgrade); steps++)
            perk = (AbilityItemData)upgrade.Results[0].ItemData;

        Assert.Equal((4, "id_item_perk_ace_invigorated_05"), (steps, perk.Id));
    });

    [Fact]
    public void An_unreadable_item_does_not_affect_the_rest_of_an_inventory() => world.Run(() =>
    {
        Asset Bolts(Action<Asset> spoil)
        {
            var asset = items["id_item_currency_soft"].GenerateEmbeddedAsset(7);
            spoil(asset);
            return asset;
        }

        Asset[] sent =
        [
            null!,
            Bolts(asset => asset.AssetId = null),
            Bolts(asset => asset.Metadata = null),
            Bolts(asset => asset.Metadata.Value = ByteString.CopyFrom(0xFF)),
            Bolts(asset => asset.Metadata = Any.Pack(new BorvaneAsset { Id = "id_item_of_tomorrow" })),
            Bolts(asset => asset.Metadata = Any.Pack(asset.AssetId)),
            Bolts(asset => asset.Type = (AssetType)9),
            Bolts(asset => asset.Quantity = 1UL << 32),
            Bolts(_ => { }),
        ];

        Assert.Equal([("id_item_currency_soft", 7)], sent.ToInventoryItems(items).Select(item => (item.ItemData!.Id, item.Quantity)));
    });

    [Fact]
    public void A_message_survives_the_conversion_to_text_and_invalid_text_gives_null() => world.Run(() =>
    {
        var loadOut = new PlayerLoadOutData { PlayerName = "Ann", IsSpectator = true };

        Assert.Equal(loadOut, MessageText.Read(PlayerLoadOutData.Parser, MessageText.Write(loadOut)));
        Assert.Null(MessageText.Read(PlayerLoadOutData.Parser, "not base64!"));
        Assert.Null(MessageText.Read(PlayerLoadOutData.Parser, "GgUA"));
    });

    [Fact]
    public void A_received_hero_keeps_its_random_stats_and_abilities() => world.Run(() =>
    {
        var kind = (CharacterItemData)items["id_item_hero_bao"];
        var hero = (InventoryItemCharacter)kind.GenerateEmbeddedAsset(1).ToInventoryItem(items);

        Assert.Equal(kind.StatsDistributionTable!.StatsRangeLookup.Keys, hero.DynamicAttributes!.Select(value => value.Attribute!));
        Assert.Equal(kind.StatsDistributionTable.TotalPoints, hero.DynamicAttributes!.Sum(value => value.BaseValue));
        Assert.Contains(hero.HeroAbilityId, AbilitiesIn(kind.HeroAbilityDropTable!));
        Assert.Contains(hero.SupportAbilityId, AbilitiesIn(kind.SupportAbilityDropTable!));
    });

    [Fact]
    public void A_hero_has_the_same_stats_in_all_worlds()
    {
        using var elsewhere = new World(new WorldOptions { Content = GameContent.All, Seed = 2 });
        var seen = new HashSet<string>();
        AttributeValue[]? values = null;
        foreach (var id in world.Run(() => items.Values.OfType<CharacterItemData>().Select(hero => hero.Id).ToArray()))
        {
            var here = world.Run(() => Roll(id));
            Assert.Equal(here, world.Run(() => Roll(id)));
            Assert.Equal(here, elsewhere.Run(() => Roll(id)));
            seen.Add(here);
        }

        Assert.True(seen.Count > 10, $"There are only {seen.Count} different sets of stats.");
        Assert.Empty(world.Run(() => new CharacterItemData().GetCharacterDynamicData(ref values).StatValues));

        string Roll(string id)
        {
            var hero = (CharacterItemData)World.Current.Assets.Get<ItemRepository>("items")[id];
            var ranges = hero.StatsDistributionTable!.StatsRangeLookup;
            var stats = hero.GetCharacterDynamicData(ref values);
            Assert.All(values!, value => Assert.InRange(value.BaseValue, ranges[value.Attribute!].Min, ranges[value.Attribute!].Max));
            Assert.Equal(20, values!.Sum(value => value.BaseValue));
            return stats.ToString();
        }
    }

    [Theory]
    [InlineData("currency", 233ul, "currency_hard")]
    [InlineData("CURRENCY", 233ul, null)]
    [InlineData("supplycrate", 801ul, null)]
    [InlineData("offchainsupplycrate", 801ul, "supply_crate_uncommon")]
    [InlineData("off_chain_supply_crate", 801ul, null)]
    public void An_asset_id_finds_its_item(string collection, ulong token, string? item) =>
        Assert.Equal(item, items.FindByAssetId(new AssetId { CollectionAddress = collection, TokenId = token })?.AssetName);

    [Theory]
    [InlineData("id_item_currency_bundle_soft_2", true, 1000)]
    [InlineData("id_item_supply_crate_uncommon", false, 0)]
    [InlineData("id_item_hero_bao", false, 0)]
    public void A_bundle_shows_its_quantity(string id, bool shows, int count) =>
        Assert.Equal((shows, count), (items[id].FetchQuantityOfFirstItemInDropTable(out var shown), shown));

    [Fact]
    public void The_price_of_a_blueprint_is_found()
    {
        Assert.True(((BlueprintData)items["id_item_blueprint_perk_ace_thick_skin_02"]).TryGetCurrency(out var price));
        Assert.Equal(("currency_soft", 600u), (price.ItemData.AssetName, price.Quantity));
        Assert.False(((BlueprintData)items["id_item_blueprint_shells"]).TryGetCurrency(out _));
    }

    private static IEnumerable<string> AbilitiesIn(RangeDropTable table)
    {
        var found = new List<DropTableItemProbability>();
        table.GetDropTableItemProbabilities(found, 1);
        return found.Select(drop => ((AbilityItemData)drop.ItemData).AbilityId.Id);
    }
}
