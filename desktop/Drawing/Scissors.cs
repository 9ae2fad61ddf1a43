using Borvane.Desktop.Graphics;

namespace Borvane.Desktop.Drawing;

/// <summary>
/// Clips quads to a rectangle on the CPU (Sutherland-Hodgman), so that lists with different clip areas can still be drawn in one
/// call.
/// </summary>
internal readonly struct Scissors(Vector2 low, Vector2 high)
{
    /// <summary>Four corners, and at most one more for each side of the rectangle.</summary>
    private const int MostCorners = 8;

    public static readonly Scissors None = new(new(float.MinValue), new(float.MaxValue));

    public void Add(QuadBatch quads, in QuadCorner a, in QuadCorner b, in QuadCorner c, in QuadCorner d)
    {
        var least = Vector3.Min(Vector3.Min(a.Place, b.Place), Vector3.Min(c.Place, d.Place));
        var most = Vector3.Max(Vector3.Max(a.Place, b.Place), Vector3.Max(c.Place, d.Place));
        if (least.X >= high.X || least.Y >= high.Y || most.X <= low.X || most.Y <= low.Y)
            return;

        if (least.X >= low.X && least.Y >= low.Y && most.X <= high.X && most.Y <= high.Y)
        {
            quads.Add(a, b, c, d);
            return;
        }

        Span<QuadCorner> shape = stackalloc QuadCorner[MostCorners];
        Span<QuadCorner> cut = stackalloc QuadCorner[MostCorners];
        shape[0] = a;
        shape[1] = b;
        shape[2] = c;
        shape[3] = d;
        var count = 4;
        for (var axis = 0; axis < 2; axis++)
        {
            count = Cut(shape[..count], cut, axis, low[axis], 1);
            count = Cut(cut[..count], shape, axis, high[axis], -1);
        }

        for (var i = 1; i < count - 1; i += 2)
            quads.Add(shape[0], shape[i], shape[i + 1], shape[Math.Min(i + 2, count - 1)]);
    }

    /// <param name="side">1 keeps what is above the edge, -1 what is below.</param>
    private static int Cut(ReadOnlySpan<QuadCorner> shape, Span<QuadCorner> kept, int axis, float edge, int side)
    {
        var count = 0;
        for (var i = 0; i < shape.Length; i++)
        {
            var next = shape[(i + 1) % shape.Length];
            var inside = (shape[i].Place[axis] - edge) * side;
            var nextInside = (next.Place[axis] - edge) * side;
            if (inside >= 0)
                kept[count++] = shape[i];

            if (inside >= 0 != nextInside >= 0)
                kept[count++] = QuadCorner.Lerp(shape[i], next, inside / (inside - nextInside));
        }

        return count;
    }
}
