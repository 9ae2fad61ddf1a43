using Borvane.Game.Core;

namespace Borvane.Client.Inventory;

/// <summary>
/// Remembers the selected item of a list that changes. The selection stays at that kind of item, or moves to a neighbour if
/// there are no more of it.
/// </summary>
internal sealed class KeptPlace
{
    private IReadOnlyList<InventoryItemViewModel>? list;
    private InventoryTab tab;
    private int place = -1;

    /// <summary>The items of the list, as its cells are soon reused for others.</summary>
    private Thing[] things = [];

    public void Keep(InventoryTab tab, IReadOnlyList<InventoryItemViewModel> items, InventoryItemViewModel selected)
    {
        if (items != list)
            things = [.. items.Select(Thing.Of)];

        list = items;
        this.tab = tab;
        place = Array.IndexOf(things, Thing.Of(selected));
    }

    /// <summary>Forgets the selected item.</summary>
    public void Forget() => place = -1;

    /// <summary>Finds the item to select in a new list. Null if the list is empty.</summary>
    /// <param name="wearer">The hero from whose page the player came. If no item is remembered, one that this hero wears is
    /// selected, or the first one if it wears none.</param>
    public InventoryItemViewModel? Find(InventoryTab tab, IReadOnlyList<InventoryItemViewModel> items, string? wearer)
    {
        if (place < 0 || tab != this.tab)
            return items.FirstOrDefault(cell => wearer is not null && cell.Item?.HostId == wearer) ?? items.FirstOrDefault();

        // The same item on the same hero, then one of its kind on any hero or none, then the items after it, then those before it.
        return items.FirstOrDefault(cell => Thing.Of(cell) == things[place])
            ?? things.Skip(place).Concat(things.Take(place).Reverse())
                .Select(thing => items.FirstOrDefault(cell => Thing.Of(cell).Id == thing.Id))
                .FirstOrDefault(static cell => cell is not null)
            ?? items.FirstOrDefault();
    }

    /// <param name="Host">The hero who wears it.</param>
    private readonly record struct Thing(InventoryItemId? Id, string? Host)
    {
        public static Thing Of(InventoryItemViewModel cell) => new(cell.Item?.InventoryItemId, cell.Item?.HostId);
    }
}
