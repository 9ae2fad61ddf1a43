using Raylib_cs;

namespace Borvane.Desktop.Graphics;

/// <summary>A small texture of random values, which is faster for shaders than computing noise.</summary>
internal sealed unsafe class NoiseMap : IDisposable
{
    private const int Size = 256;

    public NoiseMap()
    {
        var pixels = new byte[Size * Size * 4];
        new Random(7).NextBytes(pixels);
        fixed (byte* first = pixels)
            Texture = Rlgl.LoadTexture(first, Size, Size, PixelFormat.UncompressedR8G8B8A8, 1);

        const int minFilter = 0x2801, magFilter = 0x2800, linear = 0x2601;
        Rlgl.TextureParameters(Texture, minFilter, linear);
        Rlgl.TextureParameters(Texture, magFilter, linear);
    }

    public uint Texture { get; }

    public void Dispose() => Rlgl.UnloadTexture(Texture);
}
