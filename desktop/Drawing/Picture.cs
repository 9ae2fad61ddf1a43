using Borvane.Desktop.Graphics;
using Raylib_cs;

namespace Borvane.Desktop.Drawing;

/// <summary>The surfaces that a frame passes through, for one size of the window and one quality.</summary>
internal sealed class Picture(Vector2 windowSize, int quality) : IDisposable
{
    private const PixelFormat Light = PixelFormat.UncompressedR16G16B16A16;
    private const PixelFormat Finished = PixelFormat.UncompressedR8G8B8A8;

    public Vector2 WindowSize { get; } = windowSize;

    public int Quality { get; } = quality;

    public QualityLevel Level { get; } = QualityLevel.Of(quality);

    /// <summary>Where the scene is drawn: as light when effects follow, else as the finished colours.</summary>
    public RenderTarget Scene { get; } = Sized(windowSize, QualityLevel.Of(quality).Scale, QualityLevel.Of(quality).HasEffects ? Light : Finished, true);

    public RenderTarget? Composed { get; } = QualityLevel.Of(quality).HasEffects ? Sized(windowSize, QualityLevel.Of(quality).Scale, Finished, true) : null;

    public RenderTarget? Occlusion { get; } = QualityLevel.Of(quality).HasEffects ? Sized(windowSize, 0.5f, Finished, false) : null;

    public RenderTarget? Glow { get; } = QualityLevel.Of(quality).HasEffects ? Sized(windowSize, 0.25f, Light, false) : null;

    public RenderTarget? GlowAcross { get; } = QualityLevel.Of(quality).HasEffects ? Sized(windowSize, 0.25f, Light, false) : null;

    /// <summary>The finished picture out of focus.</summary>
    public RenderTarget Soft { get; } = Sized(windowSize, 0.25f, Finished, false);

    public RenderTarget SoftAcross { get; } = Sized(windowSize, 0.25f, Finished, false);

    public RenderTarget? Shadows { get; } =
        QualityLevel.Of(quality).ShadowSize is > 0 and var size ? new RenderTarget(size, size, null, true) : null;

    public void Dispose()
    {
        Scene.Dispose();
        Composed?.Dispose();
        Occlusion?.Dispose();
        Glow?.Dispose();
        GlowAcross?.Dispose();
        Soft.Dispose();
        SoftAcross.Dispose();
        Shadows?.Dispose();
    }

    private static RenderTarget Sized(Vector2 window, float scale, PixelFormat format, bool depth) =>
        new(Math.Max(1, (int)(window.X * scale)), Math.Max(1, (int)(window.Y * scale)), format, depth);
}
