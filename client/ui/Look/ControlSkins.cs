namespace Borvane.Client.Ui.Look;

/// <summary>
/// Draws what all controls have in common: a frame when keys or gamepad have selected them, and a movement when they are pressed.
/// </summary>
public abstract class ControlSkin : Skin
{
    private const float Depth = 4;
    private const double Hop = 0.12;

    public float Corner { get; init; } = 15;

    protected virtual Color FrameColor => Palette.Honey;

    /// <summary>Moves the control down while it is pressed, and lets it hop after that.</summary>
    public override Vector2 Move(Widget widget)
    {
        var control = (Control)widget;
        if (control.State == InteractionState.Pressed)
            return new(0, -Depth);

        var since = control.World.Clock.Time - control.UsedAt;
        return since < Hop ? new(0, (float)Math.Sin(since / Hop * Math.PI) * Depth / 2) : Vector2.Zero;
    }

    public override void DrawOver(Widget widget, ScreenText screen)
    {
        if (((Control)widget).IsSelected)
            screen.Frame(widget.Area, Corner, FrameColor);
    }
}

/// <summary>A painted block.</summary>
public sealed class BlockSkin(Paint paint) : ControlSkin
{
    private const float Lighter = 1.12f;

    public float Rim { get; init; } = 3;

    public float Edge { get; init; } = 7;

    protected override Color FrameColor => paint == Paint.Honey ? Color.White : Palette.Honey;

    public override void Draw(Widget widget, ScreenText screen)
    {
        var control = (Control)widget;
        var area = widget.Area;
        switch (control.State)
        {
            case InteractionState.Disabled:
                screen.Block(area, Corner, Rim, Paint.Off, 0);
                break;
            case InteractionState.Pressed:
                screen.Block(area, Corner, Rim, paint, 0);
                break;
            default:
                screen.Shade(area, Corner, 5);
                screen.Block(area, Corner, Rim, paint, Edge, control.State == InteractionState.Highlighted ? Lighter : 1);
                break;
        }
    }

    public override void DrawOver(Widget widget, ScreenText screen)
    {
        if (widget is Button { IsBusy: true })
            Spinner.Draw(screen, widget.Area.Middle + new Vector2(0, Edge / 2), MathF.Min(28, widget.Area.Size.Y * 0.6f));

        base.DrawOver(widget, screen);
    }
}

/// <summary>A plate that can be pressed. Until it is highlighted, it looks like any other plate.</summary>
public sealed class CardSkin : ControlSkin
{
    public static readonly CardSkin Glass = new();

    public override void Draw(Widget widget, ScreenText screen)
    {
        Plate.Glass.Draw(widget, screen);
        if (((Control)widget).State == InteractionState.Highlighted)
            screen.Box(widget.Area.Middle, widget.Area.Size, Corner, Color.White.WithOpacity(0.08f));
    }
}

/// <summary>A turning ring that shows that some work is going on.</summary>
public sealed class Spinner : Widget
{
    protected override void Draw(ScreenText screen) => Draw(screen, Area.Middle, MathF.Min(Area.Size.X, Area.Size.Y));

    public static void Draw(ScreenText screen, Vector2 place, float size)
    {
        var from = (float)(screen.Time * 360 % 360);
        Ring(screen, place, size + 4, size * 0.28f + 4, from, Palette.Ink.WithOpacity(0.35f));
        Ring(screen, place, size, size * 0.28f, from, Color.White);
    }

    private static void Ring(ScreenText screen, Vector2 place, float size, float thickness, float from, Color color) =>
        screen.Add(new(ScreenItemKind.Arc, place, new(size)) { Color = color, From = from, Sweep = 250, Thickness = thickness });
}
