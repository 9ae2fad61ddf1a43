namespace Borvane.Game.Items;

/// <summary>A circle on the ground that shows progress as a growing arc.</summary>
public sealed class CircularProgressView : Component
{
    private float radius = -1;
    private float progress = -1;

    public required LineView BaseLineRenderer { get; init; }

    public required LineView ProgressLineRenderer { get; init; }

    public float BaseLineWidth { get; init; } = 0.1f;

    public float ProgressLineWidth { get; init; } = 0.11f;

    /// <summary>The number of points in each line.</summary>
    public int Segments { get; init; } = 45;

    public void SetProgress(float radius, float progress, bool enable)
    {
        // In this order, because lines that are enabled later are drawn on top.
        BaseLineRenderer.IsEnabled = enable;
        ProgressLineRenderer.IsEnabled = enable;
        if (!enable)
        {
            radius = 0;
            progress = 0;
        }

        if (!Numbers.NearlyEqual(radius, this.radius))
        {
            this.radius = radius;
            VisualHelper.DrawArc(BaseLineRenderer, 1, BaseLineWidth, radius, Segments);
        }

        if (!Numbers.NearlyEqual(progress, this.progress))
        {
            this.progress = progress;
            VisualHelper.DrawArc(ProgressLineRenderer, progress, ProgressLineWidth, radius, Segments);
        }
    }

    public void SetProgressColor(Color color) => ProgressLineRenderer.StartColor = ProgressLineRenderer.EndColor = color;

    protected override void Disabled() => SetProgress(0, 0, false);
}
