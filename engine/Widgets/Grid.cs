namespace Borvane.Engine;

/// <summary>
/// Cells of one size, row by row, as many in a row as fit. For a number of things that can be seen at once; longer ones stand in
/// an <see cref="ItemList{T}"/>.
/// </summary>
public sealed class Grid : Widget
{
    public required Vector2 Cell { get; set; }

    public float Gap { get; set; } = 16;

    protected override float Want(int axis)
    {
        if (axis == 0)
            return MathF.Max(0, Inside.Count * (Cell.X + Gap) - Gap) + Padding.Sum.X;

        var columns = Columns;
        var rows = (Inside.Count + columns - 1) / columns;
        return MathF.Max(0, rows * (Cell.Y + Gap) - Gap) + Padding.Sum.Y;
    }

    protected override float Need(int axis) => axis == 0 ? Cell.X + Padding.Sum.X : Want(axis);

    protected override void Spread(int axis)
    {
        var (low, room) = Room(axis);
        var columns = Columns;
        for (var i = 0; i < Inside.Count; i++)
        {
            if (axis == 1)
            {
                Inside[i].Arrange(1, low + room - i / columns * (Cell.Y + Gap) - Cell.Y, Cell.Y);
                continue;
            }

            // The last row may be shorter: it stands in the middle, as the others do.
            var row = i / columns;
            var count = Math.Min(columns, Inside.Count - row * columns);
            var width = count * (Cell.X + Gap) - Gap;
            Inside[i].Arrange(0, low + (room - width) / 2 + i % columns * (Cell.X + Gap), Cell.X);
        }
    }

    private int Columns
    {
        get
        {
            // Its edges and those around it went to whole pixels: what was made to fit must not fail for a few.
            var room = Room(0).Size + 3 / World.View.Screen.Scale;
            return Math.Clamp((int)((room + Gap) / (Cell.X + Gap)), 1, Math.Max(1, Inside.Count));
        }
    }
}
