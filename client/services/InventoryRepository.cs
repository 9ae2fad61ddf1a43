using System.Diagnostics.CodeAnalysis;
using Borvane.Client.Progression;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;

namespace Borvane.Client.Services;

/// <summary>
/// Everything that the player owns, both equipped and unequipped. It is kept in memory only, and filled at each start.
/// </summary>
public interface IInventoryRepository
{
    IReadOnlyDictionary<InventoryItemId, InventoryItem> UnequippedInventoryItemMap { get; }

    IReadOnlyList<InventoryItem> UnequippedItems { get; }

    /// <summary>By the id of the hero that wears them.</summary>
    IReadOnlyDictionary<string, Dictionary<InventoryItemId, InventoryItem>> EquippedInventoryItemMap { get; }

    IReadOnlyList<InventoryItem> EquippedItems { get; }

    /// <summary>The unequipped items, then the equipped ones. Each change gives a new list; older lists don't change.</summary>
    IReadOnlyReactiveProperty<IReadOnlyList<InventoryItem>> Inventory { get; }

    IReadOnlyReactiveProperty<int> HeroCount { get; }

    void NotifyChanges();

    /// <summary>Replaces all items.</summary>
    void SetRepository(IEnumerable<InventoryItem> items);

    /// <summary>Sets the new count of an item. Below 1, the item is removed.</summary>
    void UpdateUnequippedItem(InventoryItem item, bool notify);

    /// <inheritdoc cref="UpdateUnequippedItem"/>
    void UpdateUnequippedItems(IEnumerable<InventoryItem> items);

    /// <inheritdoc cref="UpdateUnequippedItem"/>
    void UpdateEquippedItems(IEnumerable<InventoryItem> items);

    /// <inheritdoc cref="UpdateUnequippedItem"/>
    void UpdateEquippedItem(InventoryItem item, bool notify);

    /// <summary>Adds the item's quantity to what the player has.</summary>
    void AddItem(InventoryItem item, bool notify);

    /// <inheritdoc cref="AddItem"/>
    void AddItems(IEnumerable<InventoryItem> items, bool notify);

    /// <summary>Subtracts the item's quantity from what the player has.</summary>
    void RemoveItem(InventoryItem item, bool notify);

    /// <inheritdoc cref="RemoveItem"/>
    void RemoveItems(IEnumerable<InventoryItem> items, bool notify);

    InventoryItem? FindByItemId(string itemId);

    InventoryItem? FindByAssetId(AssetId assetId);

    /// <summary>Whether the player has enough of an item. If not, also returns that item and how much of it is missing.</summary>
    bool HasSufficientQuantity(string itemId, int quantity, out ItemData? itemData, out int requiredQuantity);

    void Cleanup();
}

/// <inheritdoc cref="IInventoryRepository"/>
public sealed class InventoryRepository : IInventoryRepository
{
    private readonly IPlayerSessionModel playerSessionModel;
    private readonly ReactiveProperty<IReadOnlyList<InventoryItem>> inventory = new([]);
    private readonly ReactiveProperty<int> heroCount;
    private readonly CompositeDisposable disposables = [];
    private Dictionary<InventoryItemId, InventoryItem> unequipped = [];
    private Dictionary<string, Dictionary<InventoryItemId, InventoryItem>> equipped = [];

    public InventoryRepository(IPlayerSessionModel playerSessionModel)
    {
        this.playerSessionModel = playerSessionModel;
        heroCount = new(inventory.Select(items => items.Count(IsHero)), 0);
        disposables.Add(heroCount);
        World.Current.Quitting += Cleanup;
    }

    public IReadOnlyDictionary<InventoryItemId, InventoryItem> UnequippedInventoryItemMap => unequipped;

    public IReadOnlyList<InventoryItem> UnequippedItems => [.. unequipped.Values];

    public IReadOnlyDictionary<string, Dictionary<InventoryItemId, InventoryItem>> EquippedInventoryItemMap => equipped;

    public IReadOnlyList<InventoryItem> EquippedItems => [.. equipped.Values.SelectMany(worn => worn.Values)];

    public IReadOnlyReactiveProperty<IReadOnlyList<InventoryItem>> Inventory => inventory;

    public IReadOnlyReactiveProperty<int> HeroCount => heroCount;

    public void NotifyChanges() => inventory.SetValueAndForceNotify([.. UnequippedItems, .. EquippedItems]);

    public void SetRepository(IEnumerable<InventoryItem> items)
    {
        var all = items.ToArray();
        unequipped = all.Where(item => !item.IsEquipped).ToDictionary(item => item.InventoryItemId!);
        equipped = [];
        foreach (var item in all.Where(item => item.IsEquipped))
            WornBy(item.HostId!)[item.InventoryItemId!] = item;

        NotifyChanges();
    }

    public void UpdateUnequippedItem(InventoryItem item, bool notify)
    {
        Update(unequipped, item);
        if (notify)
            NotifyChanges();
    }

    public void UpdateUnequippedItems(IEnumerable<InventoryItem> items)
    {
        foreach (var item in items)
            Update(unequipped, item);

        NotifyChanges();
    }

    public void UpdateEquippedItems(IEnumerable<InventoryItem> items)
    {
        foreach (var item in items)
        {
            if (item.Quantity > 0 || equipped.ContainsKey(item.HostId!))
                Update(WornBy(item.HostId!), item);
        }

        NotifyChanges();
    }

    public void UpdateEquippedItem(InventoryItem item, bool notify)
    {
        Update(equipped[item.HostId!], item);
        if (notify)
            NotifyChanges();
    }

    public void AddItem(InventoryItem item, bool notify) => AddItems([item], notify);

    public void AddItems(IEnumerable<InventoryItem> items, bool notify)
    {
        foreach (var item in items)
            Add(item);

        if (notify)
            NotifyChanges();
    }

    public void RemoveItem(InventoryItem item, bool notify)
    {
        Remove(item);
        if (notify)
            NotifyChanges();
    }

    public void RemoveItems(IEnumerable<InventoryItem> items, bool notify)
    {
        foreach (var item in items)
        {
            Remove(item);
            NotifyChanges();
        }

        if (notify)
            NotifyChanges();
    }

    public InventoryItem? FindByItemId(string itemId) => inventory.Value.FirstOrDefault(item => item.ItemData?.Id == itemId);

    public InventoryItem? FindByAssetId(AssetId assetId) => inventory.Value.FirstOrDefault(item =>
        item.InventoryItemId!.CollectionAddress == assetId.CollectionAddress && item.InventoryItemId.TokenId == assetId.TokenId);

    public bool HasSufficientQuantity(string itemId, int quantity, out ItemData? itemData, out int requiredQuantity)
    {
        itemData = null;
        requiredQuantity = quantity;
        var owned = FindByItemId(itemId);
        if (owned is null)
        {
            ServiceLocator.Resolve<IItemRepository>().TryGetValue(itemId, out itemData);
            return false;
        }

        if (owned.Quantity >= quantity)
            return true;

        itemData = owned.ItemData;
        requiredQuantity = quantity - owned.Quantity;
        return false;
    }

    public void Cleanup() => disposables.Dispose();

    private static bool IsHero(InventoryItem item) =>
        item.ItemData?.ItemCollection.CollectionType is CollectionType.Hero or CollectionType.StarterHero;

    private static void Update(Dictionary<InventoryItemId, InventoryItem> map, InventoryItem item)
    {
        if (item.Quantity < 1)
            map.Remove(item.InventoryItemId!);
        else
            map[item.InventoryItemId!] = item;
    }

    private Dictionary<InventoryItemId, InventoryItem> WornBy(string host)
    {
        if (!equipped.TryGetValue(host, out var worn))
            equipped[host] = worn = [];

        return worn;
    }

    private void Add(InventoryItem item)
    {
        var map = item.IsEquipped ? WornBy(item.HostId!) : unequipped;
        if (!map.TryGetValue(item.InventoryItemId!, out var present))
        {
            map[item.InventoryItemId!] = item;
            return;
        }

        var sum = present with { Quantity = present.Quantity + item.Quantity };
        map[item.InventoryItemId!] = sum;
        if (sum.Quantity > 1 && item.TokenFungibility == TokenFungibility.NonFungible)
            World.Current.Log.Error($"[InventoryRepository] Adding more than 1 non fungible item {item.ItemData?.Id}");
    }

    private void Remove(InventoryItem item)
    {
        if (!TryFindMap(item, out var map))
        {
            World.Current.Log.Error($"Unable to remove item {item.InventoryItemId!.Id} from host {item.HostId}");
            return;
        }

        Take(map, item);
        if (item.ItemData is not CharacterItemData)
            return;

        // A hero that is removed has no equipment any more.
        playerSessionModel.UpdateCharacterEquippedGadget(item.InventoryItemId!.Id, isEquipping: false);
        playerSessionModel.RemoveAllPerksForCharacter(item.InventoryItemId.Id, save: true);
    }

    private bool TryFindMap(InventoryItem item, [NotNullWhen(true)] out Dictionary<InventoryItemId, InventoryItem>? map)
    {
        map = unequipped;
        return !item.IsEquipped || equipped.TryGetValue(item.HostId!, out map);
    }

    private static void Take(Dictionary<InventoryItemId, InventoryItem> map, InventoryItem item)
    {
        if (!map.TryGetValue(item.InventoryItemId!, out var present))
        {
            World.Current.Log.Error($"Unable to remove item {item.InventoryItemId!.Id}. Not found in inventory");
            return;
        }

        if (present.Quantity < item.Quantity)
            World.Current.Log.Error($"Insufficient quantity of {present.InventoryItemId!.Id} to remove {item.Quantity}");

        Update(map, present with { Quantity = present.Quantity - item.Quantity });
    }
}
