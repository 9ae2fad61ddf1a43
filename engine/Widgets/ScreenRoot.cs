namespace Borvane.Engine;

/// <summary>A widget that fills the window and shows everything below it.</summary>
public sealed class ScreenRoot : Widget
{
    /// <summary>Higher ones lie over lower ones: popups over panels, overlays over both. Of equals the one switched on last.</summary>
    public int Order { get; init; }

    protected override void Enabled() => World.Screens.Add(this);

    protected override void Disabled() => World.Screens.Remove(this);

    internal void Show(ScreenText screen)
    {
        LayOut(new(Vector2.Zero, screen.Size));
        DrawAll(screen);
    }
}
