namespace Borvane.Engine;

/// <summary>An image that never changes: rows from the top, four bytes (red, green, blue, opacity) for each pixel.</summary>
public sealed class Texture : ScreenPicture
{
    public Texture(int width, int height, byte[] pixels)
    {
        if (width <= 0 || height <= 0 || pixels.Length != width * height * 4)
            throw new ArgumentException($"A picture of {width} x {height} pixels needs four bytes for each pixel, not {pixels.Length} in all.", nameof(pixels));

        Width = width;
        Height = height;
        Pixels = pixels;
        Proportion = width / (float)height;
    }

    public int Width { get; }

    public int Height { get; }

    public byte[] Pixels { get; }
}
