using Borvane.Game.Core;

namespace Borvane.Client.Services;

/// <summary>How much of an item the player has.</summary>
public static class InventoryCounts
{
    public static int CountOf(this IInventoryRepository inventory, ItemData item) => inventory.FindByItemId(item.Id)?.Quantity ?? 0;

    /// <summary>Emits the count at once, then each change.</summary>
    public static IObservable<int> WatchCount(this IInventoryRepository inventory, ItemData item) =>
        inventory.Inventory.Select(_ => inventory.CountOf(item)).DistinctUntilChanged();
}
