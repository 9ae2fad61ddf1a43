using System.Text;

namespace Borvane.Engine;

/// <summary>A typeface and those that step in, letter by letter, for what it lacks.</summary>
public sealed class FontStack(params Typeface[] faces)
{
    /// <summary>How high a text's capitals are, or its signs, in parts of the letter height.</summary>
    public float HeightOf(ReadOnlySpan<char> text)
    {
        foreach (var letter in text.EnumerateRunes())
            return Find(letter).Face.CapHeight;

        return faces[0].CapHeight;
    }

    /// <summary>How wide the text is, in parts of the letter height.</summary>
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

    /// <summary>What draws a letter: the first typeface's empty box where none has it.</summary>
    public (Typeface Face, int Glyph) Find(Rune letter)
    {
        foreach (var face in faces)
        {
            if (face.GlyphOf(letter) is var glyph and not 0)
                return (face, glyph);
        }

        return (faces[0], 0);
    }
}
