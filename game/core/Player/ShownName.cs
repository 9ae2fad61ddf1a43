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
    /// Removes line breaks, marks that change the text direction, other invisible characters, the icons of the game's font, and
    /// everything that the fonts lack, such as emoji. Limits the length, but never separates a letter from its accents.
    /// </summary>
    public static string Of(string name)
    {
        var shown = new StringBuilder(MostCharacters);
        var letters = StringInfo.GetTextElementEnumerator(name);
        while (letters.MoveNext())
        {
            // Wide and narrow spaces, which the fonts lack, and spaces with accents become plain ones.
            var letter = char.IsSeparator(name, letters.ElementIndex)
                ? " "
                : string.Concat(JoinedAccents.Join(letters.GetTextElement()).EnumerateRunes().Where(Fonts.Shared.Text.Has));
            if (letter.Length == 0 || Blanks.Contains(letter[0]) || CharUnicodeInfo.GetUnicodeCategory(letter, 0)
                is UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator
                or UnicodeCategory.NonSpacingMark or UnicodeCategory.PrivateUse)
                continue;

            if (shown.Length + letter.Length > MostCharacters)
                break;

            shown.Append(letter);
        }

        var visible = $"{shown}".Trim();
        return visible.All(IsAccent) ? NameRepository.DEFAULT_NAME : visible;
    }

    /// <summary>Whether it is an accent without a letter, which is almost invisible.</summary>
    private static bool IsAccent(char character) => char.GetUnicodeCategory(character) == UnicodeCategory.ModifierSymbol;
}
