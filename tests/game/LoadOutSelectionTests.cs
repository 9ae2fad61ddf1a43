using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Protocol.Matchmaking;
using Borvane.Protocol.PlayerData;

namespace Borvane.Tests.Game;

public sealed class LoadOutSelectionTests : IDisposable
{
    private readonly World world = new(new WorldOptions { Content = GameContent.All });
    private readonly PlayerLoadOutSelectionModel model = new(new ReactiveProperty<string>("wallet"), new ReactiveProperty<string>("session"));
    private readonly AllCharactersEquipment equipment = new()
    {
        Entries = { ["hero/1"] = new CharacterEquipment { Gadgets = { "gadget/1" }, Perks = { "perk/1", "perk/2", "perk/3" } } },
    };

    private readonly ItemRepository items;

    public LoadOutSelectionTests()
    {
        items = world.Assets.Get<ItemRepository>("items");
        model.AssetIdItemDataLookUp = new()
        {
            ["hero/1"] = items["id_item_hero_bao"],
            ["gadget/1"] = items["id_item_gadget_grenade_default"],
            ["perk/1"] = items["id_item_perk_ace_thick_skin_01"],
            ["perk/3"] = items["id_item_perk_gunner_vampire_01"],
        };
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void Selecting_a_hero_also_selects_its_equipment()
    {
        Select(new InventoryItemCharacter
        {
            CharacterItemData = (CharacterItemData)items["id_item_hero_bao"],
            InventoryItemId = new() { CollectionAddress = "hero", TokenId = 1 },
        });

        Assert.True(model.TryGetSelectedHeroAssetAndCharacterItemId(out var hero, out var heroItem));
        Assert.True(model.TryGetSelectedGadgetAssetAndItemId(out var gadget, out var gadgetItem));
        Assert.Equal(("hero/1", "id_item_hero_bao", "gadget/1", "id_item_gadget_grenade_default"), (hero, heroItem, gadget, gadgetItem));

        // The second perk is no longer owned, and its slot stays free.
        var perks = new List<PerksSlotData>();
        Assert.True(model.TryGetSelectedPerksAssetAndItemId(perks));
        Assert.Equal([(1u, "perk/1"), (3u, "perk/3")], perks.Select(perk => (perk.Slot, perk.AssetId)));
    }

    [Fact]
    public void Selecting_an_item_that_is_no_hero_changes_nothing()
    {
        Select(new InventoryItemParts { InventoryItemId = new() { CollectionAddress = "parts", TokenId = 1 } });

        Assert.Equal("", model.SelectedHeroAssetId.Value);
        Assert.False(model.TryGetSelectedHeroAssetAndCharacterItemId(out _, out _));
        Assert.False(model.TryGetSelectedGadgetAssetAndItemId(out _, out _));
        Assert.False(model.TryGetSelectedPerksAssetAndItemId([]));
    }

    private void Select(InventoryItem item) => world.Run(() => model.SetSelectedHero(item, equipment));
}
