using Borvane.Engine;
using Raylib_cs;

namespace Borvane.Desktop.Graphics;

/// <summary>A texture on the graphics card, with mipmaps.</summary>
internal sealed unsafe class GpuTexture : IDisposable
{
    public GpuTexture(Texture picture)
    {
        const PixelFormat format = PixelFormat.UncompressedR8G8B8A8;
        fixed (byte* pixels = picture.Pixels)
            Id = Rlgl.LoadTexture(pixels, picture.Width, picture.Height, format, 1);

        int copies;
        Rlgl.GenTextureMipmaps(Id, picture.Width, picture.Height, format, &copies);
        ShowSmallerCopies(Id);
    }

    public uint Id { get; }

    public static void ShowSmallerCopies(uint texture)
    {
        const int minFilter = 0x2801, betweenCopies = 0x2703;
        RenderTarget.SetFilter(texture, smooth: true);
        Rlgl.TextureParameters(texture, minFilter, betweenCopies);
    }

    public void Dispose() => Rlgl.UnloadTexture(Id);
}
