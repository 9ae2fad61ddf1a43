namespace Borvane.Engine;

/// <summary>A widget that fills the window and shows everything below it.</summary>
public sealed class ScreenRoot : Widget
{
    /// <summary>Higher ones lie over lower ones: popups over panels, overlays over both. Of equals the one switched on last.</summary>
    public int Order { get; init; }

    /// <summary>
    /// Whether keys and gamepad find their way into it when nothing is selected. Off for what lies over a running match, which
    /// needs them itself.
    /// </summary>
    public bool HasSelection { get; init; } = true;

    protected override void Enabled() => World.Screens.Add(this);

    protected override void Disabled() => World.Screens.Remove(this);

    internal void Show(ScreenText screen)
    {
        LayOut(new(Vector2.Zero, screen.Size), null, OpacityAbove());
        DrawAll(screen);
    }

    private float OpacityAbove()
    {
        var opacity = 1f;
        for (var place = Object; place is not null; place = place.Parent)
        {
            if (place.Get<WidgetGroup>() is { IsEnabled: true } group)
                opacity *= group.Opacity;
        }

        return opacity;
    }
}
