using Borvane.Client.Ui.Look;
using Borvane.Game.Core;

namespace Borvane.Client.Flow;

/// <summary>Shows a bar and a count of megabytes while content is being downloaded.</summary>
public sealed class LoadingProgress(InitializationLoader loader, Bar bar) : Component
{
    private readonly Label megabytes = bar.Object.GetInChildren<Label>()!;

    public static LoadingProgress AddTo(Widget screen, InitializationLoader loader)
    {
        var bar = screen.AddBar(BarSkin.Honey, height: 38);
        bar.Width = Length.Share(0.7f);
        bar.Anchor = At.Bottom;
        bar.Offset = new(0, 34);
        return screen.Object.Add(new LoadingProgress(loader, bar));
    }

    protected override void Update()
    {
        var total = loader.TotalBytes.Value;
        bar.Part = loader.DownloadProgress.Value;
        bar.Object.IsActive = total > 0 && bar.Part < 1;
        megabytes.Text = $"{Megabytes(loader.DownloadedBytes.Value)} / {Megabytes(total)}";
    }

    private static string Megabytes(long bytes) => $"{bytes * 0.000001:F1}MB";
}
