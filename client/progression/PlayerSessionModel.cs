using System.Globalization;
using Borvane.Client.Inventory;
using Borvane.Client.Services;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using Borvane.Protocol.DataTypes;
using Borvane.Protocol.PlayerData;
using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;

namespace Borvane.Client.Progression;

/// <summary>
/// The player's data that is stored on this machine only: hints seen, items viewed, the heroes' equipment, seasons.
/// </summary>
public interface IPlayerSessionModel
{
    /// <summary>Whether this is the player's first day, which is the day of the first call.</summary>
    bool IsFirstDay();

    /// <summary>
    /// Executed after a hero has equipped a gadget. This and the next three commands carry the equipment of all heroes.
    /// </summary>
    ReactiveCommand<AllCharactersEquipment> GadgetEquippedCommand { get; }

    ReactiveCommand<AllCharactersEquipment> GadgetUnequippedCommand { get; }

    ReactiveCommand<AllCharactersEquipment> PerksEquippedCommand { get; }

    ReactiveCommand<AllCharactersEquipment> PerksUnequippedCommand { get; }

    void SetFtueVersion(int version);

    int GetFtueVersion();

    void SetFtueData(uint value);

    uint GetFtueData();

    /// <summary>
    /// Marks the items that a new player begins with as viewed. Does nothing if the list of viewed items exists already.
    /// </summary>
    void SetFirstItemsViewed(string key, IEnumerable<string> itemIds);

    /// <summary>Stores that the player has viewed an item.</summary>
    void SetItemViewed(string key, string itemId);

    void SetItemRemoved(string key, string itemId);

    bool GetItemViewed(string key, string itemId);

    /// <summary>Reads a hero's equipment from the inventory again, stores it, and announces it.</summary>
    void UpdateCharacterEquippedGadget(string characterAssetId, bool isEquipping);

    /// <inheritdoc cref="UpdateCharacterEquippedGadget"/>
    void UpdateCharacterEquippedPerks(string characterAssetId, bool isEquipping);

    /// <param name="save">If false, the change is not announced, and only stored together with the next one.</param>
    void RemoveAllPerksForCharacter(string characterAssetId, bool save);

    /// <inheritdoc cref="RemoveAllPerksForCharacter"/>
    void RemoveAllPerksForAllCharacters(bool save);

    void RemoveAllGadgetsForAllCharacters();

    AllCharactersEquipment? GetAllCharactersEquipment();

    CharacterEquipment? GetCharacterEquipment(string characterAssetId);

    /// <summary>Whether a hero in this inventory has no free slot for another perk.</summary>
    bool IsPerksSlotsFilled(string characterAssetId, InventoryViewModel inventoryViewModel);

    void SetCurrentActiveSeasonEndTime(int epochTime);

    bool TryGetCurrentActiveSeasonEndTime(out int epochTime);

    /// <summary>Stores that a season has ended since the player last saw it.</summary>
    void SetPreviousSeasonExpired();

    void ClearPreviousSeasonExpired();

    bool HasPreviousSeasonExpired();

    void CleanUp();
}

/// <summary>The keys under which the player's progress is stored.</summary>
public static class PlayerProgressConstants
{
    /// <summary>The player's first day, in days since 1970.</summary>
    public const string FirstDay = "first_day";

    public const string FTUE_VERSION = "ftue_version";
    public const string FTUE_PROGRESSION = "ftue_progression";
    public const string VIEWED_INVENTORY_ITEMS = "viewed_inventory_items";
    public const string ALL_EQUIPMENT = "all_equipment";

    /// <summary>What older versions stored: one gadget for each hero.</summary>
    public const string EQUIPPED_GADGETS = "equipped_gadgets";

    public const string PREVIOUS_SEASON_EXPIRED = "previous_season_expired";
    public const string CURRENT_ACTIVE_SEASON_END_TIME = "current_active_season_end_time";
}

/// <summary>Reads and writes messages in the player's progress.</summary>
public static class PlayerProgressionExtensions
{
    public static T? GetStat<T>(this PlayerProgress progress, string key)
        where T : class, IMessage, new() => progress.AnyStats.AnyMap.TryGetValue(key, out var packed) ? packed.Unpack<T>() : null;

    public static void SetStat(this PlayerProgress progress, string key, IMessage value) => progress.AnyStats.AnyMap[key] = Any.Pack(value);
}

/// <inheritdoc cref="IPlayerSessionModel"/>
public sealed class PlayerSessionModel : IPlayerSessionModel
{
    private readonly CompositeDisposable disposables = [];
    private readonly Dictionary<string, HashSet<string>> viewedItems = [];
    private readonly ReactiveProperty<PlayerProgress> playerProgress;

    public PlayerSessionModel()
    {
        var storage = ServiceLocator.Resolve<ISaveService>();
        playerProgress = new(storage.GetPlayerProgress() ?? new() { AnyStats = new(), StringListStats = new(), BoolStats = new(), IntStats = new() });
        disposables.Add(playerProgress.Subscribe(storage.SavePlayerProgress));
    }

    public ReactiveCommand<AllCharactersEquipment> GadgetEquippedCommand { get; } = new();

    public ReactiveCommand<AllCharactersEquipment> GadgetUnequippedCommand { get; } = new();

    public ReactiveCommand<AllCharactersEquipment> PerksEquippedCommand { get; } = new();

    public ReactiveCommand<AllCharactersEquipment> PerksUnequippedCommand { get; } = new();

    private PlayerProgress Progress => playerProgress.Value;

    public bool IsFirstDay()
    {
        var today = (int)(World.Current.Clock.LocalNow - DateTime.UnixEpoch).TotalDays;
        if (!Progress.IntStats.IntMap.ContainsKey(PlayerProgressConstants.FirstDay))
            SetNumber(PlayerProgressConstants.FirstDay, today);

        return GetNumber(PlayerProgressConstants.FirstDay) == today;
    }

    public void SetFtueVersion(int version) => SetNumber(PlayerProgressConstants.FTUE_VERSION, version);

    public int GetFtueVersion() => GetNumber(PlayerProgressConstants.FTUE_VERSION);

    public void SetFtueData(uint value) => SetNumber(PlayerProgressConstants.FTUE_PROGRESSION, (int)value);

    public uint GetFtueData() => (uint)GetNumber(PlayerProgressConstants.FTUE_PROGRESSION);

    public void SetFirstItemsViewed(string key, IEnumerable<string> itemIds)
    {
        if (Progress.StringListStats.StringListMap.ContainsKey(key))
            return;

        ListOf(key).Value.Add(itemIds);
        viewedItems.Remove(key);
        Save();
    }

    public void SetItemViewed(string key, string itemId)
    {
        if (!ViewedOf(key).Add(itemId))
            return;

        ListOf(key).Value.Add(itemId);
        Save();
    }

    public void SetItemRemoved(string key, string itemId)
    {
        if (ViewedOf(key).Remove(itemId))
            ListOf(key).Value.Remove(itemId);
    }

    public bool GetItemViewed(string key, string itemId) => ViewedOf(key).Contains(itemId);

    public void UpdateCharacterEquippedGadget(string characterAssetId, bool isEquipping) => Rebuild(
        characterAssetId, CollectionType.Gadget, hero => hero.Gadgets, isEquipping ? GadgetEquippedCommand : GadgetUnequippedCommand);

    public void UpdateCharacterEquippedPerks(string characterAssetId, bool isEquipping) => Rebuild(
        characterAssetId, CollectionType.Perk, hero => hero.Perks, isEquipping ? PerksEquippedCommand : PerksUnequippedCommand);

    public void RemoveAllPerksForCharacter(string characterAssetId, bool save)
    {
        if (GetAllCharactersEquipment() is not { } all || !all.Entries.TryGetValue(characterAssetId, out var hero))
            return;

        hero.Perks.Clear();
        Keep(all, save ? PerksUnequippedCommand : null);
    }

    public void RemoveAllPerksForAllCharacters(bool save)
    {
        if (GetAllCharactersEquipment() is not { } all)
            return;

        foreach (var hero in all.Entries.Values)
            hero.Perks.Clear();

        Keep(all, save ? PerksUnequippedCommand : null);
    }

    public void RemoveAllGadgetsForAllCharacters()
    {
        if (GetAllCharactersEquipment() is not { } all)
            return;

        foreach (var hero in all.Entries.Values)
            hero.Gadgets.Clear();

        Keep(all, GadgetUnequippedCommand);
    }

    public AllCharactersEquipment? GetAllCharactersEquipment()
    {
        if (Progress.GetStat<AllCharactersEquipment>(PlayerProgressConstants.ALL_EQUIPMENT) is { } all)
            return all;

        var older = Progress.GetStat<CharacterEquippedGadget>(PlayerProgressConstants.EQUIPPED_GADGETS)?.EquippedGadget?.StringMap;
        if (older is not { Count: > 0 })
            return null;

        all = new();
        foreach (var (hero, gadget) in older)
            all.Entries[hero] = new CharacterEquipment { CharacterAssetId = hero, Gadgets = { gadget } };

        return all;
    }

    public CharacterEquipment? GetCharacterEquipment(string characterAssetId) =>
        GetAllCharactersEquipment()?.Entries.TryGetValue(characterAssetId, out var hero) == true ? hero : null;

    public bool IsPerksSlotsFilled(string characterAssetId, InventoryViewModel inventoryViewModel) =>
        GetCharacterEquipment(characterAssetId) is { } worn
        && inventoryViewModel.InventoryItems.Value.FirstOrDefault(cell => cell.Item?.InventoryItemId?.Id == characterAssetId)?.ItemData
            is CharacterItemData { PerkSlotsConfig: { } slots }
        && worn.Perks.Count >= slots.PerkData.Count;

    public void SetCurrentActiveSeasonEndTime(int epochTime)
    {
        var end = ListOf(PlayerProgressConstants.CURRENT_ACTIVE_SEASON_END_TIME);
        end.Value.Clear();
        end.Value.Add(epochTime.ToString(CultureInfo.InvariantCulture));
    }

    public bool TryGetCurrentActiveSeasonEndTime(out int epochTime)
    {
        epochTime = 0;
        return Progress.StringListStats.StringListMap.TryGetValue(PlayerProgressConstants.CURRENT_ACTIVE_SEASON_END_TIME, out var end)
            && end.Value is [var text, ..]
            && int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out epochTime);
    }

    public void SetPreviousSeasonExpired() => SetExpired(true);

    public void ClearPreviousSeasonExpired() => SetExpired(false);

    public bool HasPreviousSeasonExpired() =>
        Progress.BoolStats.BoolMap.TryGetValue(PlayerProgressConstants.PREVIOUS_SEASON_EXPIRED, out var hasExpired) && hasExpired;

    public void CleanUp() => disposables.Dispose();

    /// <summary>
    /// Returns a set with the items of the stored list, as searching the list for each of very many items would be slow.
    /// </summary>
    private HashSet<string> ViewedOf(string key)
    {
        if (!viewedItems.TryGetValue(key, out var viewed))
            viewedItems[key] = viewed = Progress.StringListStats.StringListMap.TryGetValue(key, out var stored) ? [.. stored.Value] : [];

        return viewed;
    }

    private void Save() => playerProgress.SetValueAndForceNotify(Progress);

    private int GetNumber(string key) => Progress.IntStats.IntMap.TryGetValue(key, out var value) ? value : 0;

    private void SetNumber(string key, int value)
    {
        Progress.IntStats.IntMap[key] = value;
        Save();
    }

    private void SetExpired(bool hasExpired)
    {
        Progress.BoolStats.BoolMap[PlayerProgressConstants.PREVIOUS_SEASON_EXPIRED] = hasExpired;
        Save();
    }

    private StringList ListOf(string key)
    {
        if (!Progress.StringListStats.StringListMap.TryGetValue(key, out var list))
            Progress.StringListStats.StringListMap[key] = list = new();

        return list;
    }

    private void Rebuild(
        string heroId,
        CollectionType kind,
        Func<CharacterEquipment, IList<string>> listOf,
        ReactiveCommand<AllCharactersEquipment> command)
    {
        var all = GetAllCharactersEquipment() ?? new();
        if (!all.Entries.TryGetValue(heroId, out var hero))
            all.Entries[heroId] = hero = new() { CharacterAssetId = heroId };

        var list = listOf(hero);
        list.Clear();
        if (ServiceLocator.Resolve<IInventoryRepository>().EquippedInventoryItemMap.TryGetValue(heroId, out var worn))
        {
            foreach (var item in worn.Values.Where(item => item.ItemData?.ItemCollection.CollectionType == kind))
            {
                for (var unit = 0; unit < item.Quantity; unit++)
                    list.Add(item.InventoryItemId!.Id);
            }
        }

        Keep(all, command);
    }

    /// <param name="command">Announces the change once it is stored. If null, the change is stored together with the next
    /// one.</param>
    private void Keep(AllCharactersEquipment all, ReactiveCommand<AllCharactersEquipment>? command)
    {
        Progress.SetStat(PlayerProgressConstants.ALL_EQUIPMENT, all);
        if (command is null)
            return;

        Save();
        command.Execute(all);
    }
}
