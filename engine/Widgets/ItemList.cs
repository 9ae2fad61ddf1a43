namespace Borvane.Engine;

/// <summary>
/// Shows any number of items with no more widgets than can be seen at once: cells that scroll out of view are reused for other
/// items. Cells that have a width are arranged in as many columns as fit, others in a single one.
/// </summary>
public sealed class ItemList<T> : Scroll
    where T : Widget
{
    /// <summary>The number of rows beyond each edge that have cells too, so that the selection can move there.</summary>
    private const int Spare = 1;

    private readonly List<T> idle = [];
    private readonly List<Shown> shown = [];
    private int count;

    /// <summary>The item to scroll to. The distance is only known during layout.</summary>
    private (int Item, float Part)? goal;

    private int? sought;

    /// <summary>The size of one cell. If it is 0 across the scrolling direction, a cell takes all the room there.</summary>
    public required Vector2 Cell { get; set; }

    public float Gap { get; set; } = 16;

    /// <summary>Creates a cell as a child of the given widget.</summary>
    public required Func<Widget, T> Make { get; init; }

    /// <summary>Called when a cell has to show an item.</summary>
    public required Action<T, int> Show { get; init; }

    /// <summary>Called before a cell shows another item or is hidden.</summary>
    public Action<T>? Leave { get; init; }

    public int Count => count;

    private int Across => 1 - Along;

    private int Columns => Cell[Across] <= 0 ? 1 : Math.Max(1, (int)((Room(Across).Size + Gap) / (Cell[Across] + Gap)));

    /// <summary>Sets the number of items, and scrolls to the start.</summary>
    public void Reset(int items)
    {
        Renew(items);
        Place = 0;
    }

    /// <summary>Sets the number of items and updates all cells, without scrolling.</summary>
    public void Renew(int items)
    {
        count = items;
        goal = null;
        sought = null;
        Release(0, 0);
    }

    /// <summary>Returns the cell that shows an item; null if the item is out of view.</summary>
    public T? Find(int index)
    {
        foreach (var (cell, item) in shown)
        {
            if (item == index)
                return cell;
        }

        return null;
    }

    /// <summary>Scrolls at once, so that an item is at a part of the visible range; 0 is its start.</summary>
    public void ScrollTo(int index, float part = 0) => goal = (index, part);

    /// <summary>Scrolls at once, just as far as is needed to see all of an item.</summary>
    public void Reveal(int index) => sought = index;

    internal override bool LaysOutInside => true;

    protected override void Spread(int axis)
    {
        // Depending on the direction, the axis across comes first or last. So cells are placed when both are known.
        if (axis == 0)
            return;

        SetContent(Length());
        var columns = Columns;
        var step = Cell[Along] + Gap;
        if (goal is { } wanted)
            Place = wanted.Item / columns * step - wanted.Part * Seen;

        if (sought is { } awaited)
        {
            // An item that extends only into the gap at the edge counts as visible.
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

        // The columns are spread over the whole width.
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
