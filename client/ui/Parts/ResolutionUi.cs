namespace Borvane.Client.Ui;

/// <summary>
/// Shows the resolution at which the game is rendered, which may be lower or higher than the window's. Helps to find what is
/// slow.
/// </summary>
public sealed class ResolutionUi : Component
{
    private Vector2 written;

    public required Label ResolutionText { get; init; }

    protected override void Update()
    {
        var size = World.View.ScreenSize * World.View.RenderScale;
        if (size == written)
            return;

        written = size;
        ResolutionText.Text = $"Resolution: {MathF.Ceiling(size.X)}x{MathF.Ceiling(size.Y)}";
    }
}
