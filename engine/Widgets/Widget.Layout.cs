namespace Borvane.Engine;

/// <content>
/// Layout runs in each frame, first for all widths, then for all heights. Each time it measures from the leaves to the root, and
/// places from the root to the leaves. So a text already knows its width when its height is measured.
/// </content>
public abstract partial class Widget
{
    /// <summary>The fraction of a pixel by which inexact numbers may be off.</summary>
    private const float Slack = 0.01f;

    private Vector2 wanted;
    private Vector2 needed;
    private float groupOpacity = 1;

    internal Vector2 Wanted => wanted;

    /// <summary>The size to which it can shrink where there is too little room.</summary>
    internal Vector2 Needed => needed;

    /// <summary>Returns the size that its content wants along an axis (0 for x, 1 for y), with padding.</summary>
    protected virtual float Want(int axis)
    {
        var most = 0f;
        foreach (var widget in inside)
            most = MathF.Max(most, widget.wanted[axis]);

        return most + Padding.Sum[axis];
    }

    /// <summary>Returns the smallest size that it can do with along an axis, with padding.</summary>
    protected virtual float Need(int axis)
    {
        var most = 0f;
        foreach (var widget in inside)
            most = MathF.Max(most, widget.needed[axis]);

        return most + Padding.Sum[axis];
    }

    /// <summary>Places its content along an axis.</summary>
    protected virtual void Spread(int axis)
    {
        var (low, room) = Room(axis);
        foreach (var widget in inside)
            widget.Hold(axis, low, room, widget.LengthIn(axis, room));
    }

    internal Length LengthOf(int axis) => axis == 0 ? Width : Height;

    /// <summary>The room inside its padding along an axis.</summary>
    internal (float Low, float Size) Room(int axis) =>
        (Area.Low[axis] + Padding.Low[axis], MathF.Max(0, Area.Size[axis] - Padding.Sum[axis]));

    /// <summary>Returns its length along an axis if it has the whole room to itself.</summary>
    internal float LengthIn(int axis, float room)
    {
        var length = LengthOf(axis);
        return length.IsShare ? length.Bound(room * MathF.Min(1, length.Weight)) : length.Pixels ?? MathF.Min(wanted[axis], room);
    }

    /// <summary>Places it at its anchor in a room.</summary>
    internal void Hold(int axis, float low, float room, float size) =>
        Arrange(axis, low + room * Anchor[axis] - size * (Pivot ?? Anchor)[axis] + Offset[axis], size);

    internal void Arrange(int axis, float low, float size)
    {
        // Edges have to be on whole pixels of the window, or they are blurred. In the middle of the window both are often halfway
        // between two pixels: without the slack, inexact numbers could round them towards each other, and cut off a text.
        const float half = 0.5f + Slack;
        var pixels = World.View.Screen.Scale;
        var high = MathF.Floor((low + size) * pixels + half) / pixels;
        low = MathF.Floor(low * pixels + half) / pixels;
        Area = axis == 0
            ? new(new(low, Area.Low.Y), new(high - low, Area.Size.Y))
            : new(new(Area.Low.X, low), new(Area.Size.X, high - low));
        Spread(axis);
    }

    /// <summary>Whether it places its content by itself, with <see cref="LayOutInside"/>.</summary>
    internal virtual bool LaysOutInside => false;

    /// <summary>Lays out the whole tree below it in a rectangle.</summary>
    internal void LayOut(in Area into, Widget? outside, float opacity)
    {
        Gather(outside, opacity);
        for (var axis = 0; axis < 2; axis++)
        {
            Measure(axis);
            Arrange(axis, into.Low[axis], into.Size[axis]);
        }
    }

    private protected void LayOutInside(Widget widget, in Area into)
    {
        inside.Add(widget);
        widget.LayOut(into, this, 1);
    }

    private void Measure(int axis)
    {
        foreach (var widget in inside)
            widget.Measure(axis);

        var length = LengthOf(axis);
        wanted[axis] = length.Pixels ?? length.Bound(FillPixels(Want(axis)));
        needed[axis] = length.Pixels ?? (length.IsShare ? length.AtLeast : MathF.Min(wanted[axis], MathF.Max(length.AtLeast, FillPixels(Need(axis)))));
    }

    /// <summary>
    /// Rounds a length up to whole pixels. Edges are rounded too, which could cost a fraction of a pixel, and with it the end of
    /// a text.
    /// </summary>
    private float FillPixels(float length)
    {
        var pixels = World.View.Screen.Scale;
        return MathF.Ceiling(length * pixels - Slack) / pixels;
    }

    /// <summary>Finds the widgets that are in it now.</summary>
    private void Gather(Widget? outside, float opacity)
    {
        Outside = outside;
        groupOpacity = opacity;
        inside.Clear();
        if (!LaysOutInside)
            Gather(Object, 1);
    }

    private void Gather(SceneObject below, float opacity)
    {
        var children = below.Children;
        for (var i = 0; i < children.Count; i++)
        {
            var child = children[i];
            if (!child.IsActive)
                continue;

            Widget? widget = null;
            var childOpacity = opacity;
            var components = child.Components;
            for (var j = 0; j < components.Count; j++)
            {
                if (components[j] is Widget { IsDestroyed: false } found)
                    widget ??= found;
                else if (components[j] is WidgetGroup { IsEnabled: true } group)
                    childOpacity *= group.Opacity;
            }

            switch (widget)
            {
                case null:
                    Gather(child, childOpacity);
                    break;
                case ScreenRoot:
                    break;
                default:
                    inside.Add(widget);
                    widget.Gather(this, childOpacity);
                    break;
            }
        }
    }
}
