namespace Borvane.Engine;

/// <summary>Shows a part of its content, which scrolls by wheel, by dragging, or to follow the selection.</summary>
public class Scroll : Widget
{
    /// <summary>Pixels that one notch of the wheel scrolls.</summary>
    private const float Notch = 90;

    /// <summary>How quickly it approaches the position to which it scrolls, as a rate per second.</summary>
    private const float Speed = 16;

    private const float Friction = 4;
    private const float Still = 0.3f;

    /// <summary>Pixels by which the frames and badges of its content may extend beyond its edge.</summary>
    private const float Slack = 24;

    private float content;
    private float place;
    private float aim;
    private float pull;
    private bool isPulled;

    public Scroll() => CatchesPointer = true;

    public bool IsHorizontal { get; init; }

    /// <summary>
    /// The position to which it is scrolled: pixels from the start of the content to the first that is visible.
    /// </summary>
    public float Place
    {
        get => place;
        set
        {
            Stop();
            place = aim = Math.Clamp(value, 0, Hidden);
        }
    }

    /// <summary>
    /// The position to which it is scrolled, as a share. Vertically, 1 is the top and 0 the end; horizontally, 0 is the start.
    /// </summary>
    public float Fraction
    {
        get => Hidden <= 0 ? IsHorizontal ? 0 : 1 : IsHorizontal ? place / Hidden : 1 - place / Hidden;
        set => Place = Hidden * (IsHorizontal ? value : 1 - value);
    }

    /// <summary>The share of the content that is visible at once.</summary>
    public float SeenPart => content > 0 ? MathF.Min(1, Seen / content) : 1;

    public bool CanScroll => Hidden > 0.5f;

    internal int Along => IsHorizontal ? 0 : 1;

    private protected float Seen => Room(Along).Size;

    private float Hidden => MathF.Max(0, content - Seen);

    /// <summary>Ends all motion.</summary>
    public void Stop()
    {
        pull = 0;
        aim = place;
    }

    /// <summary>Scrolls just as far as is needed to see an area of the content.</summary>
    internal void Reveal(in Area area)
    {
        const float margin = 24;
        var (low, size) = Room(Along);
        var (start, end) = IsHorizontal
            ? (area.Low.X - low, area.High.X - low)
            : (low + size - area.High.Y, low + size - area.Low.Y);
        var hiddenBefore = margin - start;
        var hiddenBehind = end + margin - size;
        pull = 0;
        if (hiddenBefore > 0)
            aim = Math.Clamp(place - hiddenBefore, 0, Hidden);
        else if (hiddenBehind > 0)
            aim = Math.Clamp(place + MathF.Min(hiddenBehind, -hiddenBefore), 0, Hidden);
    }

    /// <summary>Scrolls by the wheel. Returns false if there is nothing to scroll.</summary>
    internal bool Roll(Vector2 notches)
    {
        var way = IsHorizontal && notches.X != 0 ? notches.X : -notches.Y;
        if (!CanScroll || way == 0)
            return false;

        pull = 0;
        aim = Math.Clamp(aim + way * Notch, 0, Hidden);
        return true;
    }

    internal void Pull(Vector2 motion)
    {
        isPulled = true;
        var way = IsHorizontal ? -motion.X : motion.Y;
        place = aim = Math.Clamp(place + way, 0, Hidden);
        pull = float.Lerp(pull, way / MathF.Max(World.Clock.Delta, 0.001f), 0.5f);
    }

    internal void LetGo() => isPulled = false;

    protected override void Update()
    {
        var seconds = World.Clock.Delta;
        if (!isPulled && pull != 0)
        {
            place = aim = Math.Clamp(place + pull * seconds, 0, Hidden);
            pull = MathF.Abs(pull) < Notch / 4 ? 0 : pull * MathF.Exp(-Friction * seconds);
        }

        if (place == aim)
            return;

        place = float.Lerp(place, aim, 1 - MathF.Exp(-Speed * seconds));
        if (MathF.Abs(place - aim) < Still)
            place = aim;
    }

    protected override float Need(int axis) => axis == Along ? Padding.Sum[axis] : base.Need(axis);

    protected override void Spread(int axis)
    {
        if (axis != Along)
        {
            base.Spread(axis);
            return;
        }

        var (low, room) = Room(axis);
        var longest = 0f;
        for (var i = 0; i < Inside.Count; i++)
            longest = MathF.Max(longest, Inside[i].Wanted[axis]);

        SetContent(longest);
        for (var i = 0; i < Inside.Count; i++)
        {
            var widget = Inside[i];
            var size = MathF.Max(widget.Wanted[axis], widget.LengthOf(axis).IsShare ? room : 0);
            widget.Arrange(axis, IsHorizontal ? low - place : low + room + place - size, size);
        }
    }

    private protected void SetContent(float length)
    {
        content = length;
        place = Math.Clamp(place, 0, Hidden);
        aim = Math.Clamp(aim, 0, Hidden);
    }

    private protected override bool ShowsInsideAt(Vector2 point) => Area.Contains(point);

    protected override void DrawInside(ScreenText screen)
    {
        if (!CanScroll)
        {
            base.DrawInside(screen);
            return;
        }

        screen.Clip(Area.Middle, Area.Size + (IsHorizontal ? new Vector2(0, Slack) : new Vector2(Slack, 0)));
        base.DrawInside(screen);
        screen.EndClip();
    }
}
