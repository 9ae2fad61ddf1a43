using Borvane.Client.Progression;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;

namespace Borvane.Client.Inventory;

/// <summary>Tells which items are new, which tabs have new items, and whether there are any.</summary>
public sealed class InventoryRedDotNotificationViewModel : IDisposable
{
    private readonly IInventoryRepository inventoryRepository = ServiceLocator.Resolve<IInventoryRepository>();
    private readonly ObjectPool<RedDotNotificationItemViewModel> pool = ServiceLocator.Resolve<ObjectPool<RedDotNotificationItemViewModel>>();
    private readonly CompositeDisposable itemDisposables = [];
    private readonly CompositeDisposable groupDisposables = [];
    private readonly ReactiveProperty<IReadOnlyList<RedDotNotificationItemViewModel>?> items = new();
    private readonly Dictionary<string, RedDotNotificationItemViewModel> itemsById = [];
    private HashSet<string> present = [];

    /// <summary>One for each owned item, in the inventory's order; null before there is an inventory.</summary>
    public IReadOnlyReactiveProperty<IReadOnlyList<RedDotNotificationItemViewModel>?> InventoryItemRedDotNotificationViewModels => items;

    public IReadOnlyDictionary<InventoryTab, RedDotNotificationGroupViewModel> InventoryTabRedDotNotificationViewModels { get; } =
        Enum.GetValues<InventoryTab>().ToDictionary(tab => tab, _ => new RedDotNotificationGroupViewModel());

    public RedDotNotificationGroupViewModel LobbyInventoryButtonRedDotNotificationViewModel { get; } = new();

    /// <summary>Follows the inventory until the group is disposed.</summary>
    public void Activate(CompositeDisposable disposables)
    {
        inventoryRepository.Inventory.Listen(this, disposables, Update);
        items.Listen(this, disposables, _ => UpdateGroups());

        // A frame later, because an item that a hero equips is in the inventory neither as unequipped nor as equipped for a moment.
        inventoryRepository.Inventory.DelayFrames().Listen(this, disposables, _ => ForgetWhatIsUsedUp());
    }

    /// <summary>The dot of an owned item.</summary>
    public RedDotNotificationItemViewModel? Find(string? itemId) => itemId is null ? null : itemsById.GetValueOrDefault(itemId);

    public void Dispose()
    {
        itemDisposables.Dispose();
        groupDisposables.Dispose();
        ReleaseAndResetInventoryItemRedDotNotificationInstances();
    }

    public void ReleaseAndResetInventoryItemRedDotNotificationInstances()
    {
        var ending = items.Value;
        itemsById.Clear();
        items.Value = null;
        Release(ending);
    }

    private static string Key => RedDotNotificationItemViewModel.GetCategoryKey(RedDotNotificationItemViewModel.Category.InventoryItems);

    private static IPlayerSessionModel Player => ServiceLocator.Resolve<IPlayerSessionModel>();

    /// <summary>Forgets the items that are used up, so that they are new when the player gets them again.</summary>
    private void ForgetWhatIsUsedUp()
    {
        var former = present;
        present = [.. inventoryRepository.Inventory.Value.Select(item => item.InventoryItemId!.Id)];
        if (present.Count == 0)
            return;

        // Equipped items may arrive after the unequipped ones, so the stored equipment counts too.
        var worn = Player.GetAllCharactersEquipment()?.Entries.Values.SelectMany(hero => hero.Gadgets.Concat(hero.Perks)) ?? [];
        foreach (var gone in former.Except(present).Except(worn))
            Player.SetItemRemoved(Key, gone);
    }

    private void Update(IReadOnlyList<InventoryItem> inventory)
    {
        // Of a new player's first items, only crates and bundles are marked as new, as they are there to be opened.
        if (inventory.Count > 0)
        {
            Player.SetFirstItemsViewed(Key, inventory
                .Where(item => !InventoryViewModel.ShouldShowForTab(InventoryTab.Crates, item.ItemData))
                .Select(item => item.InventoryItemId!.Id));
        }

        var former = items.Value;
        itemDisposables.Clear();
        itemsById.Clear();
        var made = new RedDotNotificationItemViewModel[inventory.Count];
        for (var i = 0; i < made.Length; i++)
        {
            var id = inventory[i].InventoryItemId!.Id;
            made[i] = pool.Get();
            made[i].Initialize(RedDotNotificationItemViewModel.Category.InventoryItems, id, itemDisposables);

            // The same item may be both equipped and unequipped: one dot is for both.
            itemsById.TryAdd(id, made[i]);
        }

        items.Value = made;
        Release(former);
    }

    private void UpdateGroups()
    {
        groupDisposables.Clear();
        foreach (var (tab, group) in InventoryTabRedDotNotificationViewModels)
        {
            group.Initialize(groupDisposables, [.. inventoryRepository.Inventory.Value
                .Where(item => InventoryViewModel.ShouldShowForTab(tab, item.ItemData))
                .Select(item => Find(item.InventoryItemId!.Id))
                .OfType<RedDotNotificationItemViewModel>()]);
        }

        LobbyInventoryButtonRedDotNotificationViewModel.Initialize(groupDisposables, [.. InventoryTabRedDotNotificationViewModels.Values]);
    }

    private void Release(IReadOnlyList<RedDotNotificationItemViewModel>? ending)
    {
        foreach (var item in ending ?? [])
            pool.Release(item);
    }
}
