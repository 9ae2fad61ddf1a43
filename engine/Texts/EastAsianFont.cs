using System.Text;

namespace Borvane.Engine;

/// <summary>
/// The font for Chinese, Japanese and Korean. Its file has more than 3 MB, so it is only loaded when a text with such letters is measured.
/// </summary>
internal sealed class EastAsianFont(Func<Typeface> load)
{
    /// <summary>The letters that it is used for, from the first to the last of each range, in ascending order.</summary>
    private static readonly (int First, int Last)[] Ranges =
    [
        (0x3005, 0x3007), (0x3041, 0x3094), (0x3099, 0x309E), (0x30A0, 0x30F6), (0x30FB, 0x30FE), (0x3105, 0x3129), (0x3131, 0x318E),
        (0x4E00, 0x9FA5), (0xAC00, 0xD7A3), (0xF900, 0xFA2D), (0xFF01, 0xFF5E), (0xFF61, 0xFF9F),
    ];

    private readonly Lazy<Typeface> face = new(load);

    public Typeface Face => face.Value;

    /// <summary>Whether the font is used for a letter. Doesn't load it. Runs for each text in each frame, so it must not allocate.</summary>
    public static bool Has(Rune letter)
    {
        foreach (var (first, last) in Ranges)
        {
            if (letter.Value <= last)
                return letter.Value >= first;
        }

        return false;
    }
}
