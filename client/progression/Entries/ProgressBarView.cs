using Borvane.Client.Ui.Look;

namespace Borvane.Client.Progression;

/// <summary>Shows progress as a bar, which changes its colour when it is full.</summary>
public sealed class ProgressBarView : Component
{
    public required Bar ProgressBarInProgress { get; init; }

    public required BarSkin ProgressBarColor { get; init; }

    public BarSkin ProgressBarCompletedColor { get; init; } = BarSkin.Leaf;

    public Label? ProgressBarText { get; init; }

    /// <summary>Replaces both other colours from the next update on.</summary>
    public BarSkin? ProgressBarOverrideColor { get; set; }

    public void UpdateProgress(string progressText, float progress)
    {
        ProgressBarText?.Text = progressText;

        // 0 of 0 is NaN.
        ProgressBarInProgress.Part = float.IsNaN(progress) ? 0 : progress;
        ProgressBarInProgress.Skin = ProgressBarOverrideColor ?? (ProgressBarInProgress.Part >= 1 ? ProgressBarCompletedColor : ProgressBarColor);
    }
}

/// <summary>Adds progress bars.</summary>
public static class ProgressBarParts
{
    public static ProgressBarView AddProgressBar(this Widget into, BarSkin color, float height = 26, BarSkin? completed = null)
    {
        var bar = into.AddBar(color, height: height);
        return bar.Object.Add(new ProgressBarView
        {
            ProgressBarInProgress = bar,
            ProgressBarColor = color,
            ProgressBarCompletedColor = completed ?? BarSkin.Leaf,
            ProgressBarText = bar.Object.GetInChildren<Label>(),
        });
    }
}
