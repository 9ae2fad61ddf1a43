namespace Borvane.Engine;

/// <summary>Arranges its content side by side, from left to right.</summary>
public sealed class Row() : Line(0);

/// <summary>Arranges its content from top to bottom.</summary>
public sealed class Column() : Line(1);

/// <summary>
/// Arranges its content one after the other. If there is too little room, widgets that are as long as their content shrink as far
/// as they stay readable. Those with a fixed length never do.
/// </summary>
public abstract class Line : Widget
{
    private readonly int along;

    private protected Line(int along) => this.along = along;

    /// <summary>The space between two widgets.</summary>
    public float Gap { get; set; }

    private float Gaps => Gap * Math.Max(0, Inside.Count - 1);

    protected override float Want(int axis)
    {
        if (axis != along)
            return base.Want(axis);

        var sum = Gaps + Padding.Sum[axis];
        for (var i = 0; i < Inside.Count; i++)
            sum += Inside[i].Wanted[axis];

        return sum;
    }

    protected override float Need(int axis)
    {
        if (axis != along)
            return base.Need(axis);

        var sum = Gaps + Padding.Sum[axis];
        for (var i = 0; i < Inside.Count; i++)
            sum += Inside[i].Needed[axis];

        return sum;
    }

    protected override void Spread(int axis)
    {
        if (axis != along)
        {
            base.Spread(axis);
            return;
        }

        var (low, room) = Room(axis);
        var (free, yielding) = Sum(axis, room);
        var share = FindShare(axis, MathF.Max(0, free));
        var place = 0f;
        for (var i = 0; i < Inside.Count; i++)
        {
            var widget = Inside[i];
            var length = widget.LengthOf(axis);
            var size = widget.Wanted[axis];
            if (length.IsShare)
                size = length.Bound(share * length.Weight);
            else if (length.Pixels is null && free < 0)
                size = MathF.Max(widget.Needed[axis], size + free * (size - widget.Needed[axis]) / MathF.Max(1, yielding));

            // Columns begin at the top, where y is highest.
            widget.Arrange(axis, axis == 0 ? low + place : low + room - place - size, size);
            place += size + Gap;
        }
    }

    /// <summary>
    /// Returns the room that is left for shares, or lacking if it is negative, and by how much the other widgets can shrink.
    /// </summary>
    private (float Free, float Yielding) Sum(int axis, float room)
    {
        var free = room - Gaps;
        var yielding = 0f;
        for (var i = 0; i < Inside.Count; i++)
        {
            var length = Inside[i].LengthOf(axis);
            if (length.IsShare)
                continue;

            free -= Inside[i].Wanted[axis];
            if (length.Pixels is null)
                yielding += Inside[i].Wanted[axis] - Inside[i].Needed[axis];
        }

        return (free, yielding);
    }

    /// <summary>
    /// Finds the length that a weight of 1 gets. Each widget that reaches one of its limits leaves more or less to the others.
    /// </summary>
    private float FindShare(int axis, float free)
    {
        var share = 0f;
        for (var turn = 0; turn <= Inside.Count; turn++)
        {
            var left = free;
            var weights = 0f;
            for (var i = 0; i < Inside.Count; i++)
            {
                var length = Inside[i].LengthOf(axis);
                if (!length.IsShare)
                    continue;

                var size = length.Bound(share * length.Weight);
                if (turn > 0 && size != share * length.Weight)
                    left -= size;
                else
                    weights += length.Weight;
            }

            // All of them have reached a limit.
            if (weights == 0)
                break;

            // Weights that add up to less than 1 leave the rest free.
            var next = MathF.Max(0, left) / MathF.Max(1, weights);
            if (next == share)
                break;

            share = next;
        }

        return share;
    }
}
