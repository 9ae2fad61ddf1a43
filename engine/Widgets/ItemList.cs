namespace Borvane.Engine;

/// <summary>
/// Shows any number of items with no more widgets than can be seen at once: those that scroll out come back with another item.
/// Cells as wide as their size stand in as many columns as fit; without a width there is one column.
/// </summary>
public sealed class ItemList<T> : Scroll
    where T : Widget
{
    /// <summary>Rows kept ready beyond either edge, for the selection to go to.</summary>
    private const int Spare = 1;

    private readonly List<T> idle = [];
    private readonly List<Shown> shown = [];
    private int count;

    /// <summary>Where it was asked to scroll: only layout knows how far that is.</summary>
    private (int Item, float Part)? goal;

    private int? sought;

    /// <summary>Of one cell. No size across the way means all the room there is.</summary>
    public required Vector2 Cell { get; set; }

    public float Gap { get; set; } = 16;

    /// <summary>Makes a cell below the widget that it is given.</summary>
    public required Func<Widget, T> Make { get; init; }

    /// <summary>A cell must show an item from now on.</summary>
    public required Action<T, int> Show { get; init; }

    /// <summary>A cell is about to show another item, or nothing.</summary>
    public Action<T>? Leave { get; init; }

    public int Count => count;

    private int Across => 1 - Along;

    private int Columns => Cell[Across] <= 0 ? 1 : Math.Max(1, (int)((Room(Across).Size + Gap) / (Cell[Across] + Gap)));

    /// <summary>Begins anew with so many items, at the start.</summary>
    public void Reset(int items)
    {
        Renew(items);
        Place = 0;
    }

    /// <summary>Shows other items, or others of them, where it is.</summary>
    public void Renew(int items)
    {
        count = items;
        goal = null;
        sought = null;
        Release(0, 0);
    }

    /// <summary>The cell that shows an item, if it is seen or about to be.</summary>
    public T? Find(int index)
    {
        foreach (var (cell, item) in shown)
        {
            if (item == index)
                return cell;
        }

        return null;
    }

    /// <summary>Puts an item at a part of what is seen, 0 being its start, without a motion.</summary>
    public void ScrollTo(int index, float part = 0) => goal = (index, part);

    /// <summary>Goes as far as it takes to see all of an item, without a motion.</summary>
    public void Reveal(int index) => sought = index;

    internal override bool LaysOutInside => true;

    protected override void Spread(int axis)
    {
        // Across comes first in one direction and last in the other: cells are placed when both are known.
        if (axis == 0)
            return;

        SetContent(Length());
        var columns = Columns;
        var step = Cell[Along] + Gap;
        if (goal is { } wanted)
            Place = wanted.Item / columns * step - wanted.Part * Seen;

        if (sought is { } awaited)
        {
            // What reaches no farther than into the edge is seen all the same.
            var start = awaited / columns * step;
            Place = MathF.Min(start, MathF.Max(Place, start + Cell[Along] - Seen - Gap));
        }

        goal = null;
        sought = null;
        var first = Math.Max(0, (int)(Place / step) - Spare) * columns;
        var last = Math.Min(count, ((int)((Place + Seen) / step) + 1 + Spare) * columns);
        Release(first, last);
        for (var i = first; i < last; i++)
        {
            if (Find(i) is null)
                Take(i);
        }

        foreach (var (cell, item) in shown)
            LayOutInside(cell, AreaOf(item, columns));
    }

    private float Length()
    {
        var rows = (count + Columns - 1) / Columns;
        return MathF.Max(0, rows * (Cell[Along] + Gap) - Gap);
    }

    private Area AreaOf(int item, int columns)
    {
        var (start, room) = Room(Along);
        var (side, width) = Room(Across);
        var size = Cell;
        size[Across] = Cell[Across] <= 0 ? width : Cell[Across];
        var low = Vector2.Zero;

        // Columns spread over the whole width.
        var gap = columns > 1 ? (width - columns * size[Across]) / (columns - 1) : 0;
        var along = item / columns * (Cell[Along] + Gap) - Place;
        var across = item % columns * (size[Across] + gap);
        low[Along] = IsHorizontal ? start + along : start + room - along - size[Along];
        low[Across] = IsHorizontal ? side + width - across - size[Across] : side + across;
        return new(low, size);
    }

    private void Take(int item)
    {
        T cell;
        if (idle.Count > 0)
        {
            cell = idle[^1];
            idle.RemoveAt(idle.Count - 1);
            cell.Object.IsActive = true;
        }
        else
        {
            cell = Make(this);
        }

        shown.Add(new(cell, item));
        Show(cell, item);
    }

    private void Release(int first, int last)
    {
        for (var i = shown.Count - 1; i >= 0; i--)
        {
            var (cell, item) = shown[i];
            if (item >= first && item < last)
                continue;

            shown.RemoveAt(i);
            Leave?.Invoke(cell);
            cell.Object.IsActive = false;
            idle.Add(cell);
        }
    }

    private readonly record struct Shown(T Cell, int Item);
}
