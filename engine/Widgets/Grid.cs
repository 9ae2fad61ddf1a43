namespace Borvane.Engine;

/// <summary>
/// Arranges its content in cells of one size, as many in a row as fit. Made for things that can all be seen at once;
/// use an <see cref="ItemList{T}"/> for more.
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

            // The last row may be shorter. It is centred too.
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
            // Rounding to whole pixels may have cost a few pixels. Columns that were made to fit must still fit.
            var room = Room(0).Size + 3 / World.View.Screen.Scale;
            return Math.Clamp((int)((room + Gap) / (Cell.X + Gap)), 1, Math.Max(1, Inside.Count));
        }
    }
}
