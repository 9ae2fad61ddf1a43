using Raylib_cs;

namespace Borvane.Desktop.Graphics;

/// <summary>A texture that can be drawn to, with an optional depth texture.</summary>
internal sealed unsafe class RenderTarget : IDisposable
{
    private readonly uint id;

    public RenderTarget(int width, int height, PixelFormat? color, bool depth)
    {
        (Width, Height) = (width, height);
        id = Rlgl.LoadFramebuffer();
        Rlgl.EnableFramebuffer(id);
        if (color is { } format)
        {
            Color = Rlgl.LoadTexture(null, width, height, format, 1);
            SetFilter(Color, smooth: true);
            Rlgl.FramebufferAttach(id, Color, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        }

        if (depth)
        {
            Depth = Rlgl.LoadTextureDepth(width, height, false);
            Rlgl.FramebufferAttach(id, Depth, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
        }

        var isComplete = Rlgl.FramebufferComplete(id);
        Rlgl.DisableFramebuffer();
        if (!isComplete)
            throw new WindowException("The graphics driver can't draw into textures. A newer driver may help; the game needs OpenGL 3.3.");
    }

    public int Width { get; }

    public int Height { get; }

    public Vector2 Size => new(Width, Height);

    public uint Color { get; }

    public uint Depth { get; }

    public static void SetFilter(uint texture, bool smooth)
    {
        const int minFilter = 0x2801, magFilter = 0x2800, wrapS = 0x2802, wrapT = 0x2803;
        const int nearest = 0x2600, linear = 0x2601, clamp = 0x812F;
        Rlgl.TextureParameters(texture, minFilter, smooth ? linear : nearest);
        Rlgl.TextureParameters(texture, magFilter, smooth ? linear : nearest);
        Rlgl.TextureParameters(texture, wrapS, clamp);
        Rlgl.TextureParameters(texture, wrapT, clamp);
    }

    public void Begin()
    {
        Rlgl.EnableFramebuffer(id);
        Rlgl.Viewport(0, 0, Width, Height);
    }

    /// <summary>Creates mipmaps, for a picture that is drawn only once.</summary>
    public void MakeSmallerCopies()
    {
        int copies;
        Rlgl.GenTextureMipmaps(Color, Width, Height, PixelFormat.UncompressedR8G8B8A8, &copies);
        GpuTexture.ShowSmallerCopies(Color);
    }

    /// <summary>Unloading the framebuffer also unloads the depth texture.</summary>
    public void Dispose()
    {
        if (Color != 0)
            Rlgl.UnloadTexture(Color);

        Rlgl.UnloadFramebuffer(id);
    }
}
