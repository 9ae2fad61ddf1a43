using System.Text;

namespace Borvane.Engine;

/// <summary>A typeface with its fallbacks, which draw the letters that it lacks.</summary>
public sealed class FontStack
{
    private readonly EastAsianFont eastAsian;
    private readonly Typeface[] faces;

    internal FontStack(EastAsianFont eastAsian, params Typeface[] faces)
    {
        this.eastAsian = eastAsian;
        this.faces = faces;
    }

    /// <summary>The height of a text's capitals, or of its icons, in parts of the font size.</summary>
    public float HeightOf(ReadOnlySpan<char> text)
    {
        // Chinese, Japanese and Korean letters have no capitals, and are drawn on the same line as others.
        foreach (var letter in text.EnumerateRunes())
            return EastAsianFont.Has(letter) ? faces[0].CapHeight : Find(letter).Face.CapHeight;

        return faces[0].CapHeight;
    }

    /// <summary>The width of a text, in parts of the font size.</summary>
    public float Measure(ReadOnlySpan<char> text)
    {
        var width = 0f;
        foreach (var letter in text.EnumerateRunes())
        {
            var (face, glyph) = Find(letter);
            width += face.WidthOf(glyph);
        }

        return width;
    }

    /// <summary>Finds the typeface and glyph of a letter: the first typeface's empty box when none has it.</summary>
    public (Typeface Face, int Glyph) Find(Rune letter)
    {
        foreach (var face in faces)
        {
            if (face.GlyphOf(letter) is var glyph and not 0)
                return (face, glyph);
        }

        return EastAsianFont.Has(letter) ? (eastAsian.Face, eastAsian.Face.GlyphOf(letter)) : (faces[0], 0);
    }

    /// <summary>Whether one of the typefaces has a letter.</summary>
    public bool Has(Rune letter) => Array.Exists(faces, face => face.GlyphOf(letter) != 0) || EastAsianFont.Has(letter);
}
