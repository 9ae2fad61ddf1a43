using Borvane.Engine;

namespace Borvane.Tests.Engine;

public sealed class ReadingOrderTests
{
    /// <summary>The text in logical order, and as it is displayed from left to right.</summary>
    [Theory]
    [InlineData("Team 7", "Team 7")]
    [InlineData("\u05E9\u05DC\u05D5\u05DD", "\u05DD\u05D5\u05DC\u05E9")]
    [InlineData("\u05D0\u05D1 (12) ok", "ok (12) \u05D1\u05D0")]
    [InlineData("ok \u05D0\u05D1!", "ok \u05D1\u05D0!")]
    // Muhammad: each letter joins the next. Then a number, which keeps its order.
    [InlineData("\u0645\u062D\u0645\u062F \u0661\u0662", "\u0661\u0662 \uFEAA\uFEE4\uFEA4\uFEE3")]
    // Salam: lam and alef are one letter, which doesn't join the last.
    [InlineData("\u0633\u0644\u0627\u0645", "\u0645\uFEFC\uFEB3")]
    // Dara: no letter joins the next.
    [InlineData("\u062F\u0627\u0631\u0627", "\u0627\u0631\u0627\u062F")]
    // Parviz, in Persian.
    [InlineData("\u067E\u0631\u0648\u06CC\u0632", "\uFEB0\uFBFE\u0648\uFEAE\uFB58")]
    public void Bidirectional_text_is_displayed_in_the_right_order(string read, string seen)
    {
        Assert.Equal(seen, ReadingOrder.Write(read));
        foreach (var letter in seen.EnumerateRunes())
            Assert.NotEqual(0, Fonts.Shared.Text.Find(letter).Glyph);
    }
}
