using System.Globalization;
using System.Text;

namespace Borvane.Engine;

/// <summary>
/// Puts the letters of a line in the order in which they are seen from left to right, where some of them are read from right
/// to left (a short form of the Unicode bidirectional algorithm, without explicit marks).
/// </summary>
public static class ReadingOrder
{
    private enum Direction : byte
    {
        Neutral,
        Right,
        Left,
        Number,
    }

    /// <summary>Whether anything in it is read from right to left.</summary>
    public static bool IsNeeded(ReadOnlySpan<char> text) => text.ContainsAnyInRange('\u0590', '\u08FF') || text.ContainsAnyInRange('\uFB1D', '\uFEFC');

    /// <summary>Whether a text begins at the right, which its first letter decides.</summary>
    public static bool BeginsAtRight(ReadOnlySpan<char> text)
    {
        foreach (var letter in text)
        {
            var direction = Of(letter);
            if (direction is Direction.Left or Direction.Right)
                return direction == Direction.Left;
        }

        return false;
    }

    /// <summary>Reorders a line for code that draws letters from left to right. Labels do this by themselves.</summary>
    public static string Write(string line)
    {
        if (!IsNeeded(line))
            return line;

        var letters = JoinedLetters.Join(line);
        var seen = new int[letters.Length];
        Arrange(letters, BeginsAtRight(letters), seen);
        return Write(letters, seen);
    }

    /// <summary>Finds out which letter is shown at each position.</summary>
    public static void Arrange(ReadOnlySpan<char> line, bool beginsAtRight, Span<int> seen)
    {
        Span<byte> levels = line.Length <= 512 ? stackalloc byte[line.Length] : new byte[line.Length];
        SetLevels(line, beginsAtRight, levels);
        for (var i = 0; i < seen.Length; i++)
            seen[i] = i;

        for (byte level = 2; level >= 1; level--)
        {
            for (var from = 0; from < levels.Length; from++)
            {
                var to = from;
                while (to < levels.Length && levels[to] >= level)
                    to++;

                seen[from..to].Reverse();
                from = Math.Max(from, to - 1);
            }
        }
    }

    /// <summary>Returns the letters in the order that <see cref="Arrange"/> has found.</summary>
    internal static string Write(ReadOnlySpan<char> letters, ReadOnlySpan<int> seen)
    {
        var written = new StringBuilder(seen.Length);
        for (var i = 0; i < seen.Length; i++)
        {
            // Letters that are shown in reverse order are read from right to left, so brackets among them are mirrored.
            var isBackwards = i > 0 ? seen[i] < seen[i - 1] : seen.Length > 1 && seen[1] < seen[0];
            written.Append(isBackwards ? Mirror(letters[seen[i]]) : letters[seen[i]]);
        }

        return written.ToString();
    }

    /// <summary>Mirrors brackets, as they look in text that is read from right to left.</summary>
    private static char Mirror(char letter) => letter switch
    {
        '(' => ')',
        ')' => '(',
        '[' => ']',
        ']' => '[',
        '<' => '>',
        '>' => '<',
        '«' => '»',
        '»' => '«',
        _ => letter,
    };

    /// <summary>Sets each letter's level: 0 and 2 are read from left to right, 1 from right to left. 2 lies within 1.</summary>
    private static void SetLevels(ReadOnlySpan<char> line, bool beginsAtRight, Span<byte> levels)
    {
        var outer = beginsAtRight ? Direction.Left : Direction.Right;
        var last = outer;
        for (var i = 0; i < line.Length; i++)
        {
            var direction = Of(line[i]);
            if (direction == Direction.Neutral)
            {
                // Neutral letters between two of the same direction take that one, others take that of the whole text.
                var next = i + 1;
                while (next < line.Length && Of(line[next]) == Direction.Neutral)
                    next++;

                var after = next < line.Length ? Of(line[next]) : outer;
                if (after == Direction.Number)
                    after = last;

                var filling = after == last ? last : outer;
                levels[i..next].Fill(Level(filling));
                i = next - 1;
                continue;
            }

            // Numbers keep their order within words read from right to left.
            levels[i] = direction == Direction.Number && last == Direction.Left ? (byte)2 : Level(direction);
            if (direction != Direction.Number)
                last = direction;
        }

        byte Level(Direction direction) => direction == Direction.Left ? (byte)1 : beginsAtRight ? (byte)2 : (byte)0;
    }

    private static Direction Of(char letter) => letter switch
    {
        >= '0' and <= '9' or >= '\u0660' and <= '\u0669' or >= '\u06F0' and <= '\u06F9' => Direction.Number,
        >= '\u0590' and <= '\u08FF' or >= '\uFB1D' and <= '\uFDFF' or >= '\uFE70' and <= '\uFEFC' => Direction.Left,
        _ when char.IsLetter(letter) || char.GetUnicodeCategory(letter) == UnicodeCategory.Surrogate => Direction.Right,
        _ => Direction.Neutral,
    };
}
