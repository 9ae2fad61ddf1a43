using System.Text;
using Borvane.Client.Progression;
using Borvane.Client.Services;
using Borvane.Client.Services.Offline;
using Borvane.Game.Core;
using Borvane.Protocol.Ads;
using Borvane.Protocol.Assets;
using Borvane.Protocol.Crafting;
using Borvane.Protocol.Platform.Inventory;
using Borvane.Protocol.Platform.Shop;
using Borvane.Protocol.Progression;
using Borvane.Protocol.Quests;
using Date;
using QuestsConfig = Borvane.Game.Core.QuestsConfig;

namespace Borvane.Tests.Client.Services;

public sealed class OfflineAccountTests : IDisposable
{
    private const string Coins = "id_item_currency_soft";
    private const string Experience = "id_item_currency_account_xp";
    private const string Level = "id_item_currency_account_level";
    private const string Hero = "id_item_hero_bao";
    private const string OtherHero = "id_item_hero_denim";
    private const string Grenade = "id_item_gadget_grenade_default";
    private const string Dragon = "id_item_gadget_grenade_goldendragon_legendary";
    private const string Perk = "id_item_perk_ace_thick_skin_01";

    private readonly Account account = new(isOffline: true);

    public void Dispose() => account.Dispose();

    [Fact]
    public void A_hero_has_one_gadget_and_the_replaced_one_returns_to_the_inventory()
    {
        var hero = account.Own(Hero).InventoryItemId!.Id;
        var (grenade, dragon) = (account.Own(Grenade, 3), account.Own(Dragon));
        Assert.Equal(EquipmentStatus.Success, Equip(grenade, hero));
        Assert.Equal(2, account.Count(Grenade));
        Assert.Equal(EquipmentStatus.InsufficientSlot, Equip(grenade, hero));
        Assert.Equal(EquipmentStatus.Success, Equip(dragon, hero));
        Assert.Equal((3, 0), (account.Count(Grenade), account.Count(Dragon)));
        Assert.Equal([dragon.InventoryItemId], account.Bag.EquippedInventoryItemMap[hero].Keys);

        var other = account.Own(OtherHero).InventoryItemId!.Id;
        Assert.Equal(EquipmentStatus.EquipFailed, Equip(dragon, other));
        Assert.Equal(EquipmentStatus.Success, Equip(dragon, other, hero));
        Assert.Empty(account.Bag.EquippedInventoryItemMap[hero]);
        Assert.Equal(EquipmentStatus.Failure, account.Await(() => Inventory.UnEquipItems([dragon], hero, "", 1)).Status);
        Assert.Equal(EquipmentStatus.Success, account.Await(() => Inventory.UnEquipItems([dragon], other, "", 1)).Status);
        Assert.Equal(1, account.Count(Dragon));
        Assert.Equal(EquipmentStatus.Failure, Equip(grenade, "hero/404"));
    }

    [Fact]
    public void Equipping_a_perk_costs_currency_and_takes_a_slot()
    {
        var hero = account.Own(Hero);
        var slots = ((CharacterItemData)hero.ItemData!).PerkSlotsConfig.PerkData.Count;
        var perk = account.Own(Perk, slots + 1);
        var cost = ((AbilityItemData)perk.ItemData!).EquipCost.Single(each => each.ItemData.Id == Coins).Quantity;
        account.Own(Coins, (int)cost * slots);
        Assert.Equal(EquipmentStatus.InsufficientCurrency, Equip(perk, hero.InventoryItemId!.Id, currency: Hero));
        for (var slot = 0; slot < slots; slot++)
            Assert.Equal(EquipmentStatus.Success, Equip(perk, hero.InventoryItemId.Id, currency: Coins));

        Assert.Equal((0, 1), (account.Count(Coins), account.Count(Perk)));
        Assert.Equal(EquipmentStatus.InsufficientCurrency, Equip(perk, hero.InventoryItemId.Id, currency: Coins));
        account.Own(Coins, 100_000);
        Assert.Equal(EquipmentStatus.InsufficientSlot, Equip(perk, hero.InventoryItemId.Id, currency: Coins));
        Assert.Equal(100_000, account.Count(Coins));
    }

    [Fact]
    public void A_level_up_keeps_the_remaining_XP()
    {
        var progression = account.Get<IPlayerProgressionService>();
        account.Own(Level, 2);
        account.Own(Experience, 550);
        Assert.True(progression.CanLevelUp(out var from, out var to));
        Assert.Equal((2, 4), (from, to));
        Assert.Equal(LevelUpStatus.LevelInsufficientRequirement, LevelUp(2, 5));
        Assert.Equal(LevelUpStatus.LevelUnknownError, LevelUp(3, 4));
        Assert.Equal(LevelUpStatus.LevelSuccess, LevelUp(2, 4));
        Assert.Equal((4, 50), (account.Count(Level), account.Count(Experience)));

        Assert.Equal(ClaimRewardStatus.InsufficientRequirements, Claim(4));
        var coins = account.Count(Coins);
        Assert.Equal(ClaimRewardStatus.Success, Claim(0));
        Assert.True(account.Count(Coins) > coins);
        Assert.Equal(ClaimRewardStatus.AlreadyClaimed, Claim(0));
        Assert.Equal(ClaimRewardStatus.InvalidRewardIndex, Claim(400));
        Assert.Equal([0u], progression.ClaimRewardsIndexes.Value);

        LevelUpStatus LevelUp(uint low, uint high) => account.Await(() => progression.LevelUp(new() { FromLevel = low, ToLevel = high })).Status;
        ClaimRewardStatus Claim(uint reward) => account.Await(() => progression.ClaimPlayerProgressionReward(new() { RewardIndex = reward })).Status;
    }

    [Fact]
    public void Only_four_gifts_can_be_claimed_each_day()
    {
        var gifts = account.Get<IDailyRewardService>();
        for (var left = 3u; left < 4; left--)
            Assert.Equal((RewardedAdState.RewardSuccess, left), Claim());

        Assert.Equal((RewardedAdState.RewardFailure, 0u), Claim());
        account.World.Step(10 * 3600);
        Assert.Equal((RewardedAdState.RewardSuccess, 3u), Claim());

        (RewardedAdState, uint) Claim()
        {
            var reply = account.Await(gifts.ClaimDailyReward);
            return (reply.RewardedAdStatus, reply.RewardedAdInfo.RemainingAdAllowance);
        }
    }

    [Fact]
    public void Crafting_uses_the_materials_and_gives_the_results()
    {
        var recipe = account.Items.Values.OfType<BlueprintData>().First(item =>
            item.ItemCollection.CollectionType == CollectionType.Blueprint && item.Requirements.Count > 1 && item.Results.Count > 0);
        var owned = recipe.Requirements.Select(each => account.Own(each.ItemData.Id, (int)each.Quantity * 2)).ToArray();
        var request = new CraftingRequest
        {
            Recipe = account.Describe(account.Own(recipe.Id)).AssetId,
            CraftQuantity = 2,
            CraftingMaterials = { owned.Select(item => account.Describe(item, item.Quantity)) },
        };
        var crafting = account.Get<ICraftingService>();
        var reply = account.Await(() => crafting.Craft(request));
        Assert.Equal(CraftingStatus.CraftSuccess, reply.Status);
        Assert.NotEmpty(reply.Results);
        Assert.All(recipe.Requirements, each => Assert.Equal(0, account.Count(each.ItemData.Id)));
        Assert.Equal(CraftingStatus.InsufficientMaterials, account.Await(() => crafting.Craft(request)).Status);

        Assert.Equal(0, account.Await(() => crafting.RequestBondingCurvePrice(new())).PriceChangePercentage);
        var day = account.Await(() => crafting.RequestBondingCurve(new() { IntervalType = BondingCurveIntervalType.Day1 }));
        Assert.Equal((25, 14), (day.Points.Count, day.Points[^1].Timestamp.ToDateTime().Hour));
    }

    [Fact]
    public void The_shop_sells_while_items_are_in_stock()
    {
        var shop = account.Get<IShopService>();
        account.Await(shop.FetchShopItems);
        var coin = account.Items.Values.Single(item => item is { TokenId: 233, ItemCollection.CollectionType: CollectionType.Currency });
        account.Own(coin.Id, 150);
        Assert.Equal(ShopItemPurchaseStatus.ShopItemPurchaseInsufficientCurrency, Buy("perk_uncommon", 3));
        Assert.Equal(ShopItemPurchaseStatus.ShopItemPurchaseSuccess, Buy("perk_uncommon", 2));
        var crates = shop.ShopItemsDetails.Value!.ShopItems.Single(item => item.ShopItemId.EndsWith("crate_perk_uncommon", StringComparison.Ordinal));
        Assert.Equal(298u, crates.Supply);
        Assert.Equal(ShopItemPurchaseStatus.ShopItemPurchaseInsufficientSupply, Buy("hero_perk_legendary", 1));
        Assert.Equal(ShopItemPurchaseStatus.ShopItemPurchaseUnknownError, Buy("perk_uncommon", 0));
        Assert.Equal(ShopItemPurchaseStatus.ShopItemPurchaseInvalidItemId, Buy("perk_uncommon", 1, "Other"));
        Assert.Equal(ShopItemPurchaseStatus.ShopItemPurchaseInvalidCurrency, Buy("perk_uncommon", 1, currency: "CURRENCY/233"));

        ShopItemPurchaseStatus Buy(string crate, uint quantity, string set = "Embedded", string currency = "currency/233") => account.Await(() =>
            shop.PurchaseShopItems(new() { ShopSetId = set, ShopItemId = $"id_item_supply_crate_{crate}", Quantity = quantity, CurrencyId = currency })).Status;
    }

    [Fact]
    public void Levels_of_a_season_can_be_bought_and_unclaimed_rewards_are_kept_after_its_end()
    {
        var season = account.Get<ISeasonPassService>();
        account.Await(season.FetchSeasonPassConfig);
        account.Await(season.FetchSeasonPassProgress);
        account.World.Step(1.1);
        Assert.True(season.HasActiveSeasonPass.Value);
        var progress = season.SeasonPassProgress.Value!;
        var prices = season.SeasonPassConfig.Value!.Config;
        Assert.Equal(ClaimRewardStatus.PathLocked, Claim(0, SeasonPassPath.Premium));
        account.Own(prices.PremiumPriceCurrencyId, (int)prices.PremiumPrice - 1);
        Assert.Equal(SeasonPassPurchaseStatus.PurchaseNotEnoughCurrency, BuyPremium(progress.SeasonPassId).Status);
        account.Own(prices.PremiumPriceCurrencyId, (int)prices.PremiumPrice + 7);
        Assert.Equal(SeasonPassPurchaseStatus.PurchaseInvalidSeasonPassId, BuyPremium("other").Status);
        Assert.Equal(7u, BuyPremium(progress.SeasonPassId).PlayerInventory.Assets.Single().Quantity);
        Assert.Equal(ClaimRewardStatus.Success, Claim(0, SeasonPassPath.Premium));

        account.Own(prices.CatchUpPriceCurrencyId, (int)prices.CatchUpPrice);
        account.Await(() => season.PurchaseSeasonPassCatchUp(new()));
        Assert.Equal(2u, progress.SeasonPassLevel);
        Assert.Equal(ClaimRewardStatus.Success, Claim(0, SeasonPassPath.Free));

        account.World.Step(progress.EndTime.Seconds - new DateTimeOffset(account.World.Clock.UtcNow).ToUnixTimeSeconds());
        account.World.Step(2);
        Assert.False(season.HasActiveSeasonPass.Value);
        account.Await(season.FetchSeasonPassProgress);
        var pass = account.Get<ISeasonPassRepository>()[progress.SeasonPassId];
        var second = new[] { pass.FreePathRewards, pass.PremiumPathRewards }.Sum(path => path.PathRewardList[1].Quantity);
        Assert.Equal(second, season.SeasonPassProgress.Value!.OldPathRewardsToClaim.Sum(reward => reward.Quantity));
        Assert.Equal(second, account.Await(account.Get<IPlayerProgressionService>().ClaimUnclaimedRewards).RewardItems.Sum(item => (long)item.Quantity));
        Assert.Empty(season.SeasonPassProgress.Value!.OldPathRewardsToClaim);

        ClaimRewardStatus Claim(uint reward, SeasonPassPath path) =>
            account.Await(() => season.ClaimSeasonPassPathReward(new() { RewardIndex = reward, Path = path })).Status;
        SeasonPassPurchaseResponse BuyPremium(string id) => account.Await(() => season.PurchaseSeasonPassPremium(new() { SeasonPassId = id }));
    }

    [Theory]
    [InlineData("play_matches", 1)]
    [InlineData("finish_with_fighter", 1)]
    [InlineData("finish_with_tank", 0)]
    [InlineData("kill_opponents", 3)]
    [InlineData("kill_with_pistol_revolver", 2)]
    [InlineData("kill_per_match", 1)]
    [InlineData("deal_damage_single_match", 0)]
    [InlineData("heal_single_match", 1)]
    [InlineData("collect_health_kits", 4)]
    [InlineData("collect_pickups", 5)]
    public void A_match_advances_the_quests_whose_conditions_were_met(string quest, float expected)
    {
        var asked = account.World.Assets.All<AbstractQuestScriptableObject>().Single(each => each.Id == $"id_quest_{quest}");
        var match = new QuestSummary
        {
            Rank = 3,
            HeroClass = HeroClass.Fighter,
            HealthRecovered = 120,
            GadgetEquipped = { "grenade_default" },
            KillCount = new() { IntMap = { ["pistol_revolver_normal"] = 2, ["grenade_default"] = 1 } },
            DamageDealt = new() { FloatMap = { ["pistol_revolver_normal"] = 299 } },
            CollectibleCollectedCounter = new() { IntMap = { ["data_collectible_small_health"] = 4, ["data_collectible_small_armour"] = 1 } },
        };

        Assert.Equal(expected, QuestCount.Of(asked, match));
    }

    [Fact]
    public void Every_quest_can_be_counted_and_an_empty_match_advances_none() =>
        Assert.All(account.World.Assets.All<AbstractQuestScriptableObject>(), quest => Assert.Equal(0, QuestCount.Of(quest, new())));

    [Fact]
    public void Daily_quests_are_rewarded_once_and_can_be_replaced_for_a_rising_price()
    {
        var quests = account.Get<IQuestService>();
        var config = account.World.Run(() => account.World.Assets.Get<QuestsConfig>("quests"));
        account.Await(account.Get<ISeasonPassService>().FetchSeasonPassProgress);
        var drawn = account.Await(quests.GetDailyQuests)!;
        Assert.Equal(config.GetHeroCountConfig(account.Bag.HeroCount.Value).QuestNum, drawn.QuestProgress.Count);
        Assert.Contains(drawn.QuestProgress, quest => quest.IsSeason);
        Assert.Contains(drawn.QuestProgress, quest => quest.QuestItemId == "id_quest_play_matches");

        var first = drawn.QuestProgress[0];
        Assert.Empty(account.Await(() => quests.ClaimQuests([first.QuestId], false)).Rewards);
        first.CurrentProgress = 1000;
        first.QuestState = QuestState.Completed;
        account.World.Step(48 * 3600);
        Assert.Equal(first.QuestId, account.Await(quests.GetDailyQuests)!.QuestProgress[0].QuestId);
        Assert.NotEmpty(account.Await(() => quests.ClaimQuests([first.QuestId], false)).Rewards);
        Assert.Empty(account.Await(() => quests.ClaimQuests([first.QuestId], false)).Rewards);

        account.Own(config.RefreshCurrencyId.Id, config.RefreshBaseCost);
        var before = quests.QuestProgressionData.Value!.QuestProgress[0].QuestId;
        Assert.Equal(RefreshQuestStatus.RefreshSuccess, account.Await(quests.RefreshQuests).Status);
        Assert.NotEqual(before, quests.QuestProgressionData.Value!.QuestProgress[0].QuestId);
        Assert.Equal((uint)(config.RefreshBaseCost + config.RefreshCostIncrement), quests.QuestProgressionData.Value.RefreshCost);
        Assert.Equal(RefreshQuestStatus.NotEnoughCurrency, account.Await(quests.RefreshQuests).Status);
    }

    [Fact]
    public void New_quests_are_drawn_at_midnight()
    {
        // At this time the date can't be represented exactly as a number.
        const double unlucky = 2.00000093;
        var quests = account.Get<IQuestService>();
        account.Await(account.Get<ISeasonPassService>().FetchSeasonPassProgress);
        account.World.Step(unlucky - account.World.Clock.Time);
        var drawn = account.Await(quests.GetDailyQuests)!;
        var before = drawn.QuestProgress[0].QuestId;

        account.World.Step(drawn.NextRefresh.Seconds - account.World.Run(() => DateTimeUtility.EpochSecondTimeNow) + 0.01);
        Assert.NotEqual(before, account.Await(quests.GetDailyQuests)!.QuestProgress[0].QuestId);
    }

    [Fact]
    public void Quests_of_the_first_day_mention_no_abilities_classes_or_weapons()
    {
        var quests = account.Get<IQuestService>();
        var texts = account.Get<IQuestClientRepository>();
        account.Own("id_item_currency_soft", 100_000);
        account.Await(account.Get<ISeasonPassService>().FetchSeasonPassProgress);
        account.Await(quests.GetDailyQuests);
        var first = Asked();
        account.World.Step(24 * 3600);
        account.Await(quests.GetDailyQuests);
        var second = Asked();

        Assert.DoesNotMatch("[Aa]bilit|[Rr]oll|[Dd]ash|[Kk]ick|[Cc]harge|Zarvik|Powerful|Tank|Fighter|Speedster|Balanced|helicopter|Rifle|Gun|Shotgun", first);
        Assert.Matches("Zarvik|Rifle|Gun|Shotgun", second);

        string Asked()
        {
            var read = new StringBuilder();
            for (var times = 0; times < 20; times++)
            {
                foreach (var quest in quests.QuestProgressionData.Value!.QuestProgress)
                    read.AppendLine(account.World.Run(texts[quest.QuestItemId].GetQuestText));

                account.Await(quests.RefreshQuests);
            }

            return read.ToString();
        }
    }

    /// <summary>Players complete about three quests in a match.</summary>
    [Fact]
    public void Forty_quests_lead_to_the_last_level_and_a_legendary_grenade()
    {
        var (quests, levels) = (account.Get<IQuestService>(), account.Get<IPlayerProgressionService>());
        account.Await(Inventory.FetchInventory);
        account.Await(account.Get<ISeasonPassService>().FetchSeasonPassProgress);
        account.Await(quests.GetDailyQuests);
        for (var done = 0; done < 40; done += quests.QuestProgressionData.Value!.QuestProgress.Count)
        {
            OpenCrates();
            foreach (var quest in quests.QuestProgressionData.Value!.QuestProgress)
            {
                quest.CurrentProgress = 1000;
                quest.QuestState = QuestState.Completed;
            }

            var claimed = account.Await(() => quests.ClaimQuests([.. quests.QuestProgressionData.Value.QuestProgress.Select(quest => quest.QuestId)], false));
            account.Await(() => Inventory.AddItems(claimed.Rewards.ToInventoryItems(account.Items)));
            Assert.Equal(RefreshQuestStatus.RefreshSuccess, account.Await(quests.RefreshQuests).Status);
            if (!levels.CanLevelUp(out var from, out var to))
                continue;

            account.Await(() => levels.LevelUp(new() { FromLevel = (uint)from, ToLevel = (uint)to }));
            for (var reward = from - 1; reward < to; reward++)
                account.Await(() => levels.ClaimPlayerProgressionReward(new() { RewardIndex = (uint)reward }));
        }

        Assert.Equal(20, account.Count(Level));
        var recipe = account.Items.Values.OfType<BlueprintData>().Single(item => item.Results.Any(result => result.ItemData.Id == Dragon));
        Assert.All(recipe.Requirements, each =>
        {
            var owned = account.Count(each.ItemData.Id);
            Assert.True(owned >= each.Quantity, $"{owned} {each.ItemData.Id}");
        });
    }

    private IInventoryService Inventory => account.Get<IInventoryService>();

    private EquipmentStatus Equip(InventoryItem item, string hero, string from = "", string currency = "") =>
        account.Await(() => Inventory.EquipItems([item], from, hero, currency, 1)).Status;

    private void OpenCrates()
    {
        var crates = account.Bag.UnequippedItems.Where(item => item.ItemData!.ItemCollection.CollectionType == CollectionType.OffChainSupplyCrate);
        foreach (var crate in crates.ToList())
            account.Await(() => account.Get<ICraftingService>().Craft(new()
            {
                Recipe = account.Describe(crate).AssetId,
                CraftQuantity = (uint)crate.Quantity,
                CraftingMaterials = { account.Describe(crate, crate.Quantity) },
            }));
    }
}
