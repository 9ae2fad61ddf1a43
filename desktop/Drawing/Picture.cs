using Borvane.Desktop.Graphics;
using Raylib_cs;

namespace Borvane.Desktop.Drawing;

/// <summary>The render targets of a frame, for one size of the window and one quality.</summary>
internal sealed class Picture : IDisposable
{
    private const PixelFormat Light = PixelFormat.UncompressedR16G16B16A16;
    private const PixelFormat Finished = PixelFormat.UncompressedR8G8B8A8;

    public Picture(Vector2 windowSize, int quality)
    {
        WindowSize = windowSize;
        Quality = quality;
        Level = QualityLevel.Of(quality);
        Scene = Sized(Level.Scale, Level.HasEffects ? Light : Finished, hasDepth: true);
        Soft = Sized(0.25f, Finished);
        SoftAcross = Sized(0.25f, Finished);
        if (Level.ShadowSize > 0)
            Shadows = new RenderTarget(Level.ShadowSize, Level.ShadowSize, null, true);

        if (!Level.HasEffects)
            return;

        Composed = Sized(Level.Scale, Finished, hasDepth: true);
        Occlusion = Sized(0.5f, Finished);
        Glow = Sized(0.25f, Light);
        GlowAcross = Sized(0.25f, Light);
    }

    public Vector2 WindowSize { get; }

    public int Quality { get; }

    public QualityLevel Level { get; }

    /// <summary>The target of the scene: in linear light when effects follow, otherwise in the final colours.</summary>
    public RenderTarget Scene { get; }

    public RenderTarget? Composed { get; }

    public RenderTarget? Occlusion { get; }

    public RenderTarget? Glow { get; }

    public RenderTarget? GlowAcross { get; }

    /// <summary>The blurred copy of the finished picture.</summary>
    public RenderTarget Soft { get; }

    public RenderTarget SoftAcross { get; }

    public RenderTarget? Shadows { get; }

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

    private RenderTarget Sized(float scale, PixelFormat format, bool hasDepth = false) =>
        new(Math.Max(1, (int)(WindowSize.X * scale)), Math.Max(1, (int)(WindowSize.Y * scale)), format, hasDepth);
}
