using Borvane.Client.Progression;
using Borvane.Client.Services.Offline;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using Borvane.Protocol.Crafting;
using Borvane.Protocol.Inventory;
using Borvane.Protocol.Platform.Inventory;
using Borvane.Protocol.Platform.Shop;
using Borvane.Protocol.Progression;
using Borvane.Protocol.Quests;
using Google.Protobuf;
using PathRewards = Borvane.Game.Core.PathRewards;
using QuestsConfig = Borvane.Game.Core.QuestsConfig;
using SeasonPass = Borvane.Game.Core.SeasonPass;
using SeasonPassRepository = Borvane.Game.Core.SeasonPassRepository;

namespace Borvane.Tests;

/// <summary>
/// The backend's inventory of a player who has played for long: several of each item, heroes with the same equipment, and rewards
/// to claim everywhere. Only the backend decides how it changes.
/// </summary>
public sealed class OnlineInventory
{
    private const string Grenade = "id_item_gadget_grenade_default";
    private const string Coins = "id_item_currency_soft";
    private const string Prisms = "id_item_currency_hard";
    private const uint Level = 12;

    private readonly ItemRepository items = World.Current.Assets.Get<ItemRepository>("items");
    private readonly PlayerProgressionData account = World.Current.Assets.All<PlayerProgressionData>().Single();
    private readonly SeasonPass season = World.Current.Assets.Get<SeasonPassRepository>("seasons").Values.First();
    private readonly QuestsConfig quests = World.Current.Assets.Get<QuestsConfig>("quests");
    private readonly ShopItemsResponse shop = EmbeddedShopUtility.GenerateEmbeddedShopItem();
    private readonly Dictionary<string, Asset> bag = [];
    private readonly Dictionary<(string Hero, string Item), Asset> worn = [];
    private readonly QuestProgressionData day;
    private readonly PlayerProgressionResponse levels = new() { Level = Level, ClaimedIndexes = { 0, 1 } };
    private readonly SeasonPassProgressResponse track;

    public OnlineInventory()
    {
        track = new() { SeasonPassId = season.Id, SeasonPassLevel = 7, EndTime = new() { Seconds = Now + 900000 } };
        foreach (var item in items.Values)
        {
            var count = item switch
            {
                CharacterItemData => item.Id.EndsWith('o') ? 1u : 0u,
                BlueprintData { ItemCollection.CollectionType: CollectionType.OffChainBlueprint } => 0u,
                AbilityItemData or BlueprintData => 3u,
                PartsData when item != account.LevelCurrency && item != season.LevelCurrencyItemData => 5000u,
                _ => 0u,
            };
            if (count > 0)
                Give(item, count);
        }

        foreach (var hero in bag.Where(owned => DataOf(owned.Value) is CharacterItemData).Select(owned => owned.Key).Take(3).ToArray())
            Wear(hero, KeyOf(items[Grenade].GenerateEmbeddedAsset(1)), 1);

        day = new()
        {
            NextRefresh = new() { Seconds = Now + 30000 },
            RefreshCost = (uint)quests.RefreshBaseCost,
        };
        NewQuests();
    }

    /// <summary>How often each kind of request has succeeded, by the last part of its path.</summary>
    public Dictionary<string, int> Done { get; } = [];

    /// <param name="hero">The hero that has equipped the item; null for an item in the bag.</param>
    public static string Name(string? hero, string item) => hero is null ? item : $"{item} on {hero}";

    /// <summary>
    /// Returns how many of each item are in the bag or equipped by each hero. Levels are no items, and not included.
    /// </summary>
    public Dictionary<string, int> Count() => bag
        .Select(static owned => (Name: Name(null, owned.Key), owned.Value))
        .Concat(worn.Select(static each => (Name: Name(each.Key.Hero, each.Key.Item), each.Value)))
        .ToDictionary(static each => each.Name, static each => (int)each.Value.Quantity);

    /// <summary>Adds the XP of a match.</summary>
    public void Earn(uint experience) => levels.Experience += experience;

    /// <summary>Returns null for an unknown path.</summary>
    public IMessage? Serve(string path, byte[] body) => path switch
    {
        "/api/v1/inventory/get-full" => new InventoryResponse { PlayerInventory = new() { Assets = { bag.Values } } },
        "/api/v1/inventory/get-full-equipment" => new GetFullEquipmentResponse { AllPlayerEquipment = new() { EquippedItems = { worn.Select(Describe) } } },
        "/api/v1/inventory/equip" => Equip(AllEquipmentStateChange.Parser.ParseFrom(body).PlayerEquipmentStatus[0]),
        "/api/v1/inventory/unequip" => TakeOff(AllEquipmentStateChange.Parser.ParseFrom(body).PlayerEquipmentStatus[0]),
        "/api/v1/inventory/craft" => Craft(CraftingRequest.Parser.ParseFrom(body)),
        "/api/v1/shop/" => shop,
        "/api/v1/shop/purchase" => Sell(ShopItemPurchaseRequest.Parser.ParseFrom(body)),
        "/api/v1/quest/get_daily" => new GetDailyQuestResponse { ProgressionData = day },
        "/api/v1/quest/claim" => Claim(ClaimQuestRequest.Parser.ParseFrom(body)),
        "/api/v1/quest/refresh" => Refresh(),
        "/api/v1/playerprogression/progress" => levels,
        "/api/v1/playerprogression/claim" =>
            Claim(account.PathRewards, levels.Level, levels.ClaimedIndexes, ClaimPlayerProgressionRewardRequest.Parser.ParseFrom(body).RewardIndex),
        "/api/v1/playerprogression/levelup" => RaiseLevel(LevelUpRequest.Parser.ParseFrom(body)),
        "/api/v1/season-pass/config" => new SeasonPassConfigResponse { SeasonPassId = season.Id, Config = Prices },
        "/api/v1/season-pass/claim-reward" => Claim(ClaimSeasonPassRewardRequest.Parser.ParseFrom(body)),
        "/api/v1/season-pass/purchase/premium" => SellPremium(),
        "/api/v1/season-pass/purchase/catch-up" => SellLevel(SeasonPassCatchUpPurchaseRequest.Parser.ParseFrom(body)),
        _ when path == $"/api/v1/season-pass/progress/{season.Id}" => track,
        _ => null,
    };

    private static long Now => new DateTimeOffset(World.Current.Clock.UtcNow).ToUnixTimeSeconds();

    private static SeasonPassPricesConfig Prices => World.Current.Assets.All<SeasonPassConfig>().Single().Convert();

    private static string KeyOf(Asset asset) => AssetIdUtils.ToStringId(asset.AssetId);

    private static PlayerEquippedItem Describe(KeyValuePair<(string Hero, string Item), Asset> each) =>
        new() { HostAssetId = each.Key.Hero, EquippedAsset = each.Value, Quantity = (int)each.Value.Quantity };

    private ItemData? DataOf(Asset asset) => items.GetValueOrDefault(asset.Metadata.Unpack<BorvaneAsset>().Id);

    private int CountOf(string item) => (int)(bag.GetValueOrDefault(item)?.Quantity ?? 0);

    private string PurseOf(string currency) => KeyOf(items[currency].GenerateEmbeddedAsset(1));

    private void Book(string what) => Done[what] = Done.GetValueOrDefault(what) + 1;

    private Asset Give(ItemData item, uint count)
    {
        var given = item.GenerateEmbeddedAsset(count);
        if (item == account.PathRewardsCurrencyRequirement.CurrencyItemData)
            levels.Experience += count;
        else if (item == season.CurrencyRequirementData.CurrencyItemData)
            track.SeasonPassProgress += count;
        else
            Change(KeyOf(given), (int)count, given);

        return given;
    }

    /// <summary>Adds or removes items of a kind. The last one removes the entry.</summary>
    private Asset Change(string item, int count, Asset? like = null)
    {
        var asset = (bag.GetValueOrDefault(item) ?? like!).Clone();
        asset.Quantity = (ulong)(CountOf(item) + count);
        if (asset.Quantity > 0)
            bag[item] = asset;
        else
            bag.Remove(item);

        return asset;
    }

    private EquipmentStateChange Wear(string hero, string item, int count)
    {
        var left = (int)(worn.GetValueOrDefault((hero, item))?.Quantity ?? 0) + count;
        var asset = (worn.GetValueOrDefault((hero, item)) ?? bag[item]).Clone();
        asset.Quantity = (ulong)left;
        worn[(hero, item)] = asset;
        if (left == 0)
            worn.Remove((hero, item));

        return new() { HostAssetId = hero, EquippedAsset = asset };
    }

    private EquipmentStateChangeResponse Equip(EquipmentStateChange change)
    {
        var hero = change.HostAssetId;
        var item = KeyOf(change.EquippedAsset);
        var giver = change.PreviousHostAssetId;
        var reply = new EquipmentStateChangeResponse { AllPlayerEquipmentStatus = new(), PlayerInventory = new() };
        if (!bag.ContainsKey(hero) || DataOf(change.EquippedAsset) is not AbilityItemData ability)
            return new() { Status = EquipmentStatus.EquipFailed };

        var isGadget = ability.ItemCollection.CollectionType == CollectionType.Gadget;
        var others = worn
            .Where(each => each.Key.Hero == hero && DataOf(each.Value)!.ItemCollection.CollectionType == ability.ItemCollection.CollectionType)
            .ToArray();
        var slots = ((CharacterItemData)DataOf(bag[hero])!).PerkSlotsConfig.PerkData.Count;
        if (!isGadget && others.Sum(each => (int)each.Value.Quantity) >= slots)
            return new() { Status = EquipmentStatus.InsufficientSlot };

        var isSpare = CountOf(item) > 0;
        if (!isSpare && !worn.ContainsKey((giver, item)))
            return new() { Status = EquipmentStatus.EquipFailed };

        if (!Pay(ability.EquipCost, change.CurrencyItemId, reply))
            return new() { Status = EquipmentStatus.InsufficientCurrency };

        var changes = reply.AllPlayerEquipmentStatus.PlayerEquipmentStatus;
        foreach (var old in isGadget ? others : [])
        {
            changes.Add(Wear(hero, old.Key.Item, -1));
            reply.PlayerInventory.Assets.Add(Change(old.Key.Item, 1, old.Value));
        }

        if (isSpare)
        {
            changes.Add(Wear(hero, item, 1));
            reply.PlayerInventory.Assets.Add(Change(item, -1));
        }
        else
        {
            Change(item, 1, worn[(giver, item)]);
            changes.Add(Wear(giver, item, -1));
            changes.Add(Wear(hero, item, 1));
            reply.PlayerInventory.Assets.Add(Change(item, -1));
        }

        Book("equip");
        return reply;
    }

    private EquipmentStateChangeResponse TakeOff(EquipmentStateChange change)
    {
        var hero = change.HostAssetId;
        var item = KeyOf(change.EquippedAsset);
        var reply = new EquipmentStateChangeResponse { AllPlayerEquipmentStatus = new(), PlayerInventory = new() };
        if (!worn.TryGetValue((hero, item), out var asset) || !Pay(((AbilityItemData)DataOf(asset)!).UnequipCost, change.CurrencyItemId, reply))
            return new() { Status = EquipmentStatus.UnequipFailed };

        reply.AllPlayerEquipmentStatus.PlayerEquipmentStatus.Add(Wear(hero, item, -1));
        reply.PlayerInventory.Assets.Add(Change(item, 1, asset));
        Book("unequip");
        return reply;
    }

    private bool Pay(IReadOnlyList<ItemQuantity> costs, string currency, EquipmentStateChangeResponse reply)
    {
        if (costs.Count == 0)
            return true;

        var cost = costs.FirstOrDefault(cost => cost.ItemData.Id == currency);
        if (cost.ItemData is null || CountOf(PurseOf(currency)) < cost.Quantity)
            return false;

        reply.PlayerInventory.Assets.Add(Change(PurseOf(currency), -(int)cost.Quantity));
        return true;
    }

    private CraftingResponse Craft(CraftingRequest request)
    {
        var recipe = bag.TryGetValue(AssetIdUtils.ToStringId(request.Recipe), out var owned)
            ? DataOf(owned) as BlueprintData
            : items.Values.OfType<BlueprintData>().FirstOrDefault(item => KeyOf(item.GenerateEmbeddedAsset(1)) == AssetIdUtils.ToStringId(request.Recipe));
        if (recipe is null || request.CraftingMaterials.Any(material => CountOf(KeyOf(material)) < (int)material.Quantity))
            return new() { Status = CraftingStatus.InsufficientMaterials };

        foreach (var material in request.CraftingMaterials)
            Change(KeyOf(material), -(int)material.Quantity);

        var results = new List<Asset>();
        foreach (var result in recipe.Results)
        {
            if (result.ItemData is RangeDropTable table)
                DropTableUtility.GetAssetsFromDropTable(results, table);
            else
                DropTableUtility.AddItemToResults(results, result.ItemData, result.Quantity * request.CraftQuantity);
        }

        Book("craft");
        return new() { RollResult = 1, Results = { results.Select(result => Give(DataOf(result)!, (uint)result.Quantity)) } };
    }

    private ShopItemPurchaseResponse Sell(ShopItemPurchaseRequest request)
    {
        var offer = shop.ShopItems.First(offer => offer.ShopItemId == request.ShopItemId);
        var price = (uint)offer.CurrencyOptions[0].Price * request.Quantity;
        if (CountOf(PurseOf(Prisms)) < price)
            return new() { Status = ShopItemPurchaseStatus.ShopItemPurchaseInsufficientCurrency };

        Change(PurseOf(Prisms), -(int)price);
        Book("purchase");
        return new() { PurchasedItems = { Give(items[offer.ItemId], request.Quantity) } };
    }

    private void NewQuests()
    {
        day.QuestProgress.Clear();
        day.QuestProgress.Add(World.Current.Assets.Get<QuestRepository>("quests").Values
            .Take(quests.GetHeroCountConfig(3).QuestNum)
            .Select(quest => new QuestProgress
            {
                QuestId = $"{Guid.NewGuid()}", QuestItemId = quest.Id, CurrentProgress = quest.Progress, QuestState = QuestState.Completed,
            }));
    }

    private ClaimQuestResponse Claim(ClaimQuestRequest request)
    {
        var quest = day.QuestProgress.FirstOrDefault(quest => quest.QuestId == request.QuestId[0]);
        if (quest?.QuestState != QuestState.Completed)
            return new() { Status = quest is null ? ClaimQuestStatus.QuestNotFound : ClaimQuestStatus.QuestAlreadyClaimed };

        quest.QuestState = QuestState.Claimed;
        Book("quest");
        return new() { Status = ClaimQuestStatus.ClaimSuccess, ProgressionData = day, Rewards = { Give(items[Coins], 100) } };
    }

    private RefreshQuestResponse Refresh()
    {
        if (day.QuestProgress.Any(quest => quest.QuestState == QuestState.Completed))
            return new() { Status = RefreshQuestStatus.NotCompleted };

        var purse = Change(PurseOf(quests.RefreshCurrencyId.Id), -(int)day.RefreshCost);
        NewQuests();
        Book("refresh");
        return new() { Status = RefreshQuestStatus.RefreshSuccess, ProgressionData = day, PlayerInventory = new() { Assets = { purse } } };
    }

    private ClaimRewardResponse Claim(PathRewards path, uint level, IList<uint> claimed, uint index)
    {
        if (claimed.Contains(index) || index >= level)
            return new() { Status = claimed.Contains(index) ? ClaimRewardStatus.AlreadyClaimed : ClaimRewardStatus.InsufficientRequirements };

        claimed.Add(index);
        Book("reward");
        var reward = path.PathRewardList[(int)index];
        return new() { RewardItems = { Give(reward.ItemData, reward.Quantity) }, ClaimedIndexes = { claimed } };
    }

    private ClaimRewardResponse Claim(ClaimSeasonPassRewardRequest request) => request.Path == SeasonPassPath.Free
        ? Claim(season.FreePathRewards, track.SeasonPassLevel, track.FreePathRewardsClaimedIndexes, request.RewardIndex)
        : !track.PremiumPathPurchased ? new() { Status = ClaimRewardStatus.PathLocked }
        : Claim(season.PremiumPathRewards, track.SeasonPassLevel, track.PremiumPathRewardsClaimedIndexes, request.RewardIndex);

    private SeasonPassPurchaseResponse SellPremium() => track.PremiumPathPurchased
        ? new() { Status = SeasonPassPurchaseStatus.PurchaseAlreadyPurchased }
        : Sell(Prices.PremiumPrice, Prices.PremiumPriceCurrencyId, () => track.PremiumPathPurchased = true);

    private SeasonPassPurchaseResponse SellLevel(SeasonPassCatchUpPurchaseRequest request) => request.TargetLevel != track.SeasonPassLevel + 1
        ? new() { Status = SeasonPassPurchaseStatus.PurchaseSeasonPassInvalidCatchUpLevel }
        : Sell(Prices.CatchUpPrice, Prices.CatchUpPriceCurrencyId, () => track.SeasonPassLevel++);

    private SeasonPassPurchaseResponse Sell(uint price, string currency, Action grant)
    {
        if (CountOf(PurseOf(currency)) < price)
            return new() { Status = SeasonPassPurchaseStatus.PurchaseNotEnoughCurrency };

        grant();
        Book("season");
        return new() { PlayerInventory = new() { Assets = { Change(PurseOf(currency), -(int)price) } } };
    }

    private LevelUpResponse RaiseLevel(LevelUpRequest request)
    {
        var table = account.PathRewardsCurrencyRequirement.CurrencyRequirements;
        var total = table.TotalXp((int)levels.Level, (int)levels.Experience);
        if (request.FromLevel != levels.Level || request.ToLevel <= levels.Level || request.ToLevel > table.Count || table[(int)request.ToLevel - 1] > total)
            return new() { Status = LevelUpStatus.LevelBadRequest };

        levels.Experience = (uint)total - table[(int)request.ToLevel - 1];
        levels.Level = request.ToLevel;
        return new() { FromLevel = request.FromLevel, ToLevel = levels.Level, Experience = levels.Experience };
    }
}
