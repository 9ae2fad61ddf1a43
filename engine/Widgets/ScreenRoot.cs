namespace Borvane.Engine;

/// <summary>A widget that fills the window and shows everything below it.</summary>
public sealed class ScreenRoot : Widget
{
    /// <summary>
    /// Screens with a higher order are drawn over those with a lower one: popups over panels, overlays over both. Among equals,
    /// the one that was enabled last is on top.
    /// </summary>
    public int Order { get; init; }

    /// <summary>
    /// Whether keys and gamepad can select its controls. False for screens over a running match, which needs the keys itself.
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
