using System.Globalization;

namespace Borvane.Engine;

/// <summary>An sRGB colour with opacity. 255 is full.</summary>
public readonly record struct Color(byte R, byte G, byte B, byte A = 255)
{
    public static readonly Color White = new(255, 255, 255);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    /// <summary>From 0xRRGGBB.</summary>
    public static Color Hex(uint rgb) => new((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb);

    /// <summary>From "#RRGGBB" or "#RRGGBBAA".</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        color = default;
        if (text.Length is not (7 or 9)
            || text[0] != '#'
            || !uint.TryParse(text[1..], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value))
            return false;

        color = text.Length == 7 ? Hex(value) : Hex(value >> 8) with { A = (byte)value };
        return true;
    }

    public static Color Lerp(Color from, Color to, float amount) => new(
        Blend(from.R, to.R, amount), Blend(from.G, to.G, amount), Blend(from.B, to.B, amount), Blend(from.A, to.A, amount));

    /// <summary>The same colour with an opacity of 0 to 1.</summary>
    public Color WithOpacity(float opacity) => this with { A = ToByte(opacity * 255) };

    /// <summary>Darker below 1, lighter above.</summary>
    public Color Shade(float factor) => new(ToByte(R * factor), ToByte(G * factor), ToByte(B * factor), A);

    public Vector4 ToVector() => new Vector4(R, G, B, A) / 255;

    public override string ToString() => A == 255 ? $"#{R:X2}{G:X2}{B:X2}" : $"#{R:X2}{G:X2}{B:X2}{A:X2}";

    private static byte Blend(byte from, byte to, float amount) => ToByte(from + (to - from) * Math.Clamp(amount, 0, 1));

    private static byte ToByte(float value) => (byte)Math.Clamp(MathF.Round(value), 0, 255);
}
