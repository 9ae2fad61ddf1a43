using System.Text;
using Borvane.Engine;

namespace Borvane.Tests.Engine;

public sealed class TypefaceTests
{
    private static readonly Typeface Face = Fonts.Shared.Text.Find(new Rune('a')).Face;

    [Theory]
    [InlineData('i', 1, 2)]
    [InlineData('o', 2, 2)]
    [InlineData('Ü', 3, 3)]
    [InlineData('Ж', 1, 1)]
    [InlineData(' ', 0, 0)]
    public void Letters_have_closed_outlines(char letter, int fewest, int most)
    {
        var lines = new List<(Vector2 From, Vector2 To)>();

        Face.Outline(Face.GlyphOf(new Rune(letter)), lines);

        var contours = 0;
        for (var i = 0; i < lines.Count; i++)
        {
            var start = lines[i].From;
            while (lines[i].To != start)
            {
                Assert.Equal(lines[i].To, lines[i + 1].From);
                i++;
            }

            contours++;
        }

        Assert.InRange(contours, fewest, most);
    }

    [Fact]
    public void Every_letter_that_the_fonts_promise_has_a_glyph()
    {
        for (var code = 0x3000; code <= char.MaxValue; code++)
        {
            if (Rune.TryCreate(code, out var letter) && Fonts.Shared.Text.Has(letter))
                Assert.True(Fonts.Shared.Text.Find(letter).Glyph > 0, $"U+{code:X4}");
        }
    }

    [Fact]
    public void Text_is_as_wide_as_its_letters()
    {
        Assert.Equal(0, Face.GlyphOf(new Rune(0x4E00)));
        Assert.Equal(Face.Measure("W") + Face.Measure("i"), Face.Measure("Wi"), 5);
        Assert.True(Face.Measure("W") > 2 * Face.Measure("i"));
        Assert.InRange(Face.Ascent + Face.Descent, 1, 1.6f);
    }
}
