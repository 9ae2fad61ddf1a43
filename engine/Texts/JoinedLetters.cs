using System.Text;

namespace Borvane.Engine;

/// <summary>Joins Arabic and Persian letters, whose forms depend on their neighbours. Fonts have a separate letter for each form.</summary>
internal static class JoinedLetters
{
    private const char Lam = '\u0644';

    /// <summary>The tatweel, which lengthens the line between two letters.</summary>
    private const char Line = '\u0640';

    /// <summary>The alefs that form one letter with a lam, in the order of those letters.</summary>
    private const string Alefs = "\u0622\u0623\u0625\u0627";

    private const char FirstLamAlef = '\uFEF5';

    /// <summary>
    /// The first form of each letter, and the number of its forms: alone, at the end of a word, at its start, in its middle. A
    /// letter with only two forms never joins the next one.
    /// </summary>
    private static readonly Dictionary<char, (char First, int Count)> Forms = ReadForms();

    /// <summary>Replaces each letter by the form that its neighbours require.</summary>
    public static string Join(string text)
    {
        if (!text.AsSpan().ContainsAnyInRange('\u0621', '\u06CC'))
            return text;

        var joined = new StringBuilder(text.Length);
        var isJoined = false;
        for (var i = 0; i < text.Length; i++)
        {
            var letter = text[i];
            if (IsMark(letter))
            {
                joined.Append(letter);
                continue;
            }

            if (letter == Lam && i + 1 < text.Length && Alefs.IndexOf(text[i + 1]) is var alef and >= 0)
            {
                joined.Append((char)(FirstLamAlef + alef * 2 + (isJoined ? 1 : 0)));
                isJoined = false;
                i++;
                continue;
            }

            var (first, count) = Forms.GetValueOrDefault(letter);
            var joinsNext = (count == 4 || letter == Line) && TakesPart(text, i + 1);
            var form = count < 2 ? 0 : (isJoined ? 1 : 0) + (joinsNext ? 2 : 0);
            joined.Append(form == 0 ? letter : (char)(first + form));
            isJoined = joinsNext;
        }

        return joined.ToString();
    }

    /// <summary>Whether the next letter can be joined to the one before it.</summary>
    private static bool TakesPart(string text, int next)
    {
        while (next < text.Length && IsMark(text[next]))
            next++;

        return next < text.Length && (text[next] == Line || Forms.GetValueOrDefault(text[next]).Count >= 2);
    }

    /// <summary>Whether it is a vowel mark. These are written above or below a letter, and don't keep letters from joining.</summary>
    private static bool IsMark(char letter) => letter is >= '\u064B' and <= '\u065F' or '\u0670';

    private static Dictionary<char, (char First, int Count)> ReadForms()
    {
        var forms = new Dictionary<char, (char First, int Count)>
        {
            ['\u067E'] = ('\uFB56', 4),
            ['\u0686'] = ('\uFB7A', 4),
            ['\u0698'] = ('\uFB8A', 2),
            ['\u06A9'] = ('\uFB8E', 4),
            ['\u06AF'] = ('\uFB92', 4),
            ['\u06BA'] = ('\uFB9E', 2),
            ['\u06CC'] = ('\uFBFC', 4),
        };
        var first = '\uFE80';
        Add('\u0621', "12222424244444222244444444");
        Add('\u0641', "4444444224");
        return forms;

        void Add(char letter, string counts)
        {
            foreach (var count in counts)
            {
                forms.Add(letter++, (first, count - '0'));
                first += (char)(count - '0');
            }
        }
    }
}
