using System.Globalization;
using System.Text;

namespace Borvane.Game.Core;

/// <summary>A player's name as others read it. It comes from a stranger, and stands on everybody's screen and in the server's log.</summary>
public static class ShownName
{
    private const int MostCharacters = 24;

    /// <summary>
    /// Without line breaks, marks that turn a line round, and the like, and no longer than fits; a letter stays whole, with all its accents.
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
