namespace Borvane.Engine;

/// <summary>Things side by side, from left to right.</summary>
public sealed class Row() : Line(0);

/// <summary>Things below each other, from top to bottom.</summary>
public sealed class Column() : Line(1);

/// <summary>
/// Things one after the other. What is as long as its content gives way, each by its part, where not all of it fits; what has a
/// fixed length never does.
/// </summary>
public abstract class Line : Widget
{
    private readonly int along;

    private protected Line(int along) => this.along = along;

    /// <summary>Between two of them.</summary>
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

    protected override void Spread(int axis)
    {
        if (axis != along)
        {
            base.Spread(axis);
            return;
        }

        var (low, room) = Room(axis);
        var (free, weights, yielding) = Share(axis, room);
        var place = 0f;
        for (var i = 0; i < Inside.Count; i++)
        {
            var widget = Inside[i];
            var length = widget.LengthOf(axis);
            var size = widget.Wanted[axis];
            if (length.IsShare)
                size = length.Bound(MathF.Max(0, free) * length.Weight / MathF.Max(1, weights));
            else if (length.Pixels is null && free < 0)
                size = MathF.Max(length.AtLeast, size + free * size / yielding);

            // Columns begin at the top, where y is highest.
            widget.Arrange(axis, axis == 0 ? low + place : low + room - place - size, size);
            place += size + Gap;
        }
    }

    /// <summary>What is free for those that take a share, or lacks; the sum of their weights; the length of those that can give way.</summary>
    private (float Free, float Weights, float Yielding) Share(int axis, float room)
    {
        var free = room - Gaps;
        var weights = 0f;
        var yielding = 0f;
        for (var i = 0; i < Inside.Count; i++)
        {
            var length = Inside[i].LengthOf(axis);
            if (length.IsShare)
            {
                weights += length.Weight;
                continue;
            }

            free -= Inside[i].Wanted[axis];
            if (length.Pixels is null)
                yielding += Inside[i].Wanted[axis];
        }

        return (free, weights, yielding);
    }
}
