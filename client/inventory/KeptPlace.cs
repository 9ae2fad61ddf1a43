using Borvane.Game.Core;

namespace Borvane.Client.Inventory;

/// <summary>
/// Where the player was in a list that changes under his hands: he stays with that kind of thing, or goes on to its neighbour when it
/// was the last.
/// </summary>
internal sealed class KeptPlace
{
    private IReadOnlyList<InventoryItemViewModel>? list;
    private InventoryTab tab;
    private int place = -1;

    /// <summary>What was in the list: its cells show others before long.</summary>
    private Thing[] things = [];

    public void Keep(InventoryTab tab, IReadOnlyList<InventoryItemViewModel> items, InventoryItemViewModel selected)
    {
        if (items != list)
            things = [.. items.Select(Thing.Of)];

        list = items;
        this.tab = tab;
        place = Array.IndexOf(things, Thing.Of(selected));
    }

    /// <summary>From now on he begins anew.</summary>
    public void Forget() => place = -1;

    /// <summary>Where he goes on; none in an empty list.</summary>
    /// <param name="wearer">The hero from whose page he came: he begins at what that one wears, else at the first.</param>
    public InventoryItemViewModel? Find(InventoryTab tab, IReadOnlyList<InventoryItemViewModel> items, string? wearer)
    {
        if (place < 0 || tab != this.tab)
            return items.FirstOrDefault(cell => wearer is not null && cell.Item?.HostId == wearer) ?? items.FirstOrDefault();

        // The very same, then one of its kind that somebody else wears or that lies in the bag, then those behind it and before it.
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
