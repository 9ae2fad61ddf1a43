using Borvane.Game.Core;

namespace Borvane.Client.Flow;

/// <summary>A bar and a count of megabytes while content is still on its way.</summary>
public sealed class LoadingProgress(InitializationLoader loader) : Component
{
    private const float Height = 120;
    private static readonly Vector2 Size = new(360, 10);

    protected override void Update()
    {
        var progress = loader.DownloadProgress.Value;
        var total = loader.TotalBytes.Value;
        if (total == 0 || progress >= 1)
            return;

        var screen = World.View.Screen;
        var middle = new Vector2(screen.Size.X / 2, Height);
        screen.Box(middle, Size, Size.Y / 2, Color.White.WithOpacity(0.25f));
        screen.Box(middle - new Vector2(Size.X * (1 - progress) / 2, 0), Size with { X = Size.X * progress }, Size.Y / 2, Color.White);
        screen.Write($"{Megabytes(loader.DownloadedBytes.Value)} / {Megabytes(total)}", middle - new Vector2(0, 34), align: TextAlign.Center);
    }

    private static string Megabytes(long bytes) => $"{bytes * 0.000001:F1}MB";
}
