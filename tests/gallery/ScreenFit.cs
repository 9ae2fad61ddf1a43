using Borvane.Client.Ui.Look;
using Borvane.Engine;

namespace Borvane.Tests.Gallery;

/// <summary>Finds layout errors of a screen: parts that are cut off, reach out of their area or overlap others.</summary>
public static class ScreenFit
{
    /// <summary>The tolerance in pixels, for anti-aliasing and rounding.</summary>
    private const float Slack = 1.5f;

    /// <param name="mayCut">Whether texts may end with an ellipsis, as very long ones do.</param>
    public static IReadOnlyList<string> FindFaults(ScreenRoot root, bool mayCut)
    {
        var faults = new List<string>();
        var seen = new List<Piece>();
        Collect(root, new(root, root.Area), seen);
        foreach (var piece in seen)
        {
            if (piece.Widget is Scroll)
                continue;

            if (piece.Widget is Label label)
                Check(label, piece, mayCut, faults);
            else if (!Contains(root.Area, piece.Area))
                faults.Add($"{Name(piece.Widget)} exceeds the window: {Say(piece.Area)} in {root.Area.Size}");
            else if (IsBesideScroll(piece.Widget))
                faults.Add($"{Name(piece.Widget)} at {Say(piece.Widget.Area)} can't be scrolled to");
        }

        for (var i = 0; i < seen.Count; i++)
        {
            for (var j = i + 1; j < seen.Count; j++)
                Compare(seen[i], seen[j], faults);
        }

        return faults;
    }

    public static void Change(Widget widget, Func<string, string> change)
    {
        if (widget is Label label)
            label.Text = change(label.Text);

        foreach (var inside in widget.Inside)
            Change(inside, change);
    }

    private static void Check(Label label, in Piece piece, bool mayCut, List<string> faults)
    {
        if (!mayCut && label.IsCut)
            faults.Add($"{Name(label)} is cut: '{label.Text}'");

        for (Widget? around = label; around is not null and not Scroll; around = around.Outside)
        {
            if ((around == label || around.Skin is not null || around is ScreenRoot) && !Contains(around.Area, piece.Area))
                faults.Add($"{Name(label)} ('{label.Text}') exceeds {Name(around)}: {Say(piece.Area)} in {Say(around.Area)}");
        }
    }

    /// <summary>
    /// Checks that texts and controls don't overlap others, except for texts in their own control. A scroll area takes the clicks
    /// everywhere in its area, also where it is empty.
    /// </summary>
    /// <param name="other">The upper one of the two.</param>
    private static void Compare(in Piece one, in Piece other, List<string> faults)
    {
        if (one.Widget is Scroll
            || (other.Widget is Scroll && one.Widget is not Control)
            || one.Layer != other.Layer
            || !one.Area.Grow(-Slack).Overlaps(other.Area.Grow(-Slack))
            || IsWithin(one.Widget, other.Widget)
            || IsWithin(other.Widget, one.Widget))
            return;

        faults.Add($"{Name(one.Widget)} at {Say(one.Area)} overlaps {Name(other.Widget)} at {Say(other.Area)}");
    }

    /// <summary>Collects the visible parts of texts, controls and scroll areas, from the lowest to the highest.</summary>
    private static void Collect(Widget widget, Frame frame, List<Piece> into)
    {
        // Texts below a dialog don't have to be readable.
        if (widget is Box)
            frame = frame with { Layer = widget };

        var area = widget is Label label ? label.Written : widget.Area;
        var isShown = widget is Label { Text.Length: > 0 } or Control or Scroll;
        if (isShown && widget.Opacity > 0 && frame.Clip.Overlaps(area))
            into.Add(new(widget, frame.Layer, frame.IsScrolled ? Cut(area, frame.Clip) : area));

        if (widget is Scroll)
            frame = frame with { Clip = Cut(widget.Area, frame.Clip), IsScrolled = true };

        foreach (var inside in widget.Inside)
            Collect(inside, frame, into);
    }

    private static Area Cut(in Area area, in Area clip)
    {
        var low = Vector2.Max(area.Low, clip.Low);
        return new(low, Vector2.Max(Vector2.Zero, Vector2.Min(area.High, clip.High) - low));
    }

    private static bool Contains(in Area outer, in Area inner)
    {
        var (a, b) = (outer.Grow(Slack), inner);
        return a.Low.X <= b.Low.X && a.Low.Y <= b.Low.Y && a.High.X >= b.High.X && a.High.Y >= b.High.Y;
    }

    /// <summary>Scrolling can reveal parts along its direction, but none beside the scroll area.</summary>
    private static bool IsBesideScroll(Widget widget)
    {
        for (var around = widget.Outside; around is not null; around = around.Outside)
        {
            if (around is not Scroll scroll)
                continue;

            var side = scroll.IsHorizontal ? 1 : 0;
            return widget.Area.Low[side] < scroll.Area.Low[side] - Slack || widget.Area.High[side] > scroll.Area.High[side] + Slack;
        }

        return false;
    }

    private static bool IsWithin(Widget inner, Widget outer)
    {
        for (var around = inner.Outside; around is not null; around = around.Outside)
        {
            if (around == outer)
                return true;
        }

        return false;
    }

    private static string Say(in Area area) => FormattableString.Invariant($"{area.Low.X:0},{area.Low.Y:0} to {area.High.X:0},{area.High.Y:0}");

    private static string Name(Widget widget)
    {
        var name = widget.Object.Name;
        for (var above = widget.Outside; above?.Outside is not null; above = above.Outside)
            name = $"{above.Object.Name}/{name}";

        return name;
    }

    private readonly record struct Frame(Widget Layer, Area Clip, bool IsScrolled = false);

    private readonly record struct Piece(Widget Widget, Widget Layer, Area Area);
}
