using Borvane.Client.Ui.Look;

namespace Borvane.Client.Progression;

/// <summary>How far something is, in the colour that fits.</summary>
public sealed class ProgressBarView : Component
{
    public required Bar ProgressBarInProgress { get; init; }

    public required BarSkin ProgressBarColor { get; init; }

    public BarSkin ProgressBarCompletedColor { get; init; } = BarSkin.Leaf;

    public Label? ProgressBarText { get; init; }

    /// <summary>Holds in place of both others from the next update on.</summary>
    public BarSkin? ProgressBarOverrideColor { get; set; }

    public void UpdateProgress(string progressText, float progress)
    {
        ProgressBarText?.Text = progressText;

        // Nothing of nothing is no number.
        ProgressBarInProgress.Part = float.IsNaN(progress) ? 0 : progress;
        ProgressBarInProgress.Skin = ProgressBarOverrideColor ?? (ProgressBarInProgress.Part >= 1 ? ProgressBarCompletedColor : ProgressBarColor);
    }
}

/// <summary>Adds bars that know what they show.</summary>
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
