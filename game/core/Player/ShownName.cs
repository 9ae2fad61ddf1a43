using System.Globalization;
using System.Text;

namespace Borvane.Game.Core;

/// <summary>
/// Cleans up a player's name for display. It comes from an untrusted client and appears on all screens and in the server's log.
/// </summary>
public static class ShownName
{
    private const int MostCharacters = 24;

    /// <summary>
    /// Removes line breaks, marks that change the text direction and other control characters, and limits the length. A letter is
    /// never separated from its accents.
    /// </summary>
    public static string Of(string name)
    {
        var shown = new StringBuilder(MostCharacters);
        var letters = StringInfo.GetTextElementEnumerator(name);
        while (letters.MoveNext())
        {
            var letter = letters.GetTextElement();
            if (char.GetUnicodeCategory(letter[0])
                is UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator)
                continue;

            if (shown.Length + letter.Length > MostCharacters)
                break;

            shown.Append(letter);
        }

        return $"{shown}".Trim() is { Length: > 0 } visible ? visible : NameRepository.DEFAULT_NAME;
    }
}
