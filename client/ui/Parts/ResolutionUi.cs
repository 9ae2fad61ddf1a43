namespace Borvane.Client.Ui;

/// <summary>How many pixels are drawn, for whoever looks for what is slow: fewer than the window has, or more.</summary>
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
