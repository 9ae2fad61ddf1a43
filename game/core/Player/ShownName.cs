using System.Globalization;
using System.Text;

namespace Borvane.Game.Core;

/// <summary>
/// Cleans up a player's name for display. It comes from an untrusted client and appears on all screens and in the server's log.
/// </summary>
public static class ShownName
{
    private const int MostCharacters = 24;

    /// <summary>Characters without ink that Unicode counts as letters and symbols, and the placeholder for a picture.</summary>
    private const string Blanks = "\u115F\u1160\u2800\u3164\uFFA0\uFFFC";

    /// <summary>
    /// Removes line breaks, marks that change the text direction, other invisible characters, the icons of the game's font, and emoji
    /// and accents that the font lacks. Limits the length, but never separates a letter from its accents.
    /// </summary>
    public static string Of(string name)
    {
        var shown = new StringBuilder(MostCharacters);
        var letters = StringInfo.GetTextElementEnumerator(name);
        while (letters.MoveNext())
        {
            var letter = string.Concat(letters.GetTextElement().EnumerateRunes().Where(IsShown));
            if (letter.Length == 0 || Blanks.Contains(letter[0]) || CharUnicodeInfo.GetUnicodeCategory(letter, 0)
                is UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator
                or UnicodeCategory.NonSpacingMark or UnicodeCategory.PrivateUse)
                continue;

            if (shown.Length + letter.Length > MostCharacters)
                break;

            shown.Append(letter);
        }

        return $"{shown}".Trim() is { Length: > 0 } visible ? visible : NameRepository.DEFAULT_NAME;
    }

    /// <summary>Whether it is a letter, or a symbol or accent that the font has. Others would appear as empty boxes.</summary>
    private static bool IsShown(Rune part) => Rune.GetUnicodeCategory(part)
        is not (UnicodeCategory.OtherSymbol or UnicodeCategory.ModifierSymbol or UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark
            or UnicodeCategory.Format)
        || Fonts.Shared.Text.Find(part).Glyph != 0;
}
