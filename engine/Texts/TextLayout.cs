using System.Globalization;

namespace Borvane.Engine;

/// <summary>Breaks a text into lines that fit into a given size. It only works when the text or the size has changed.</summary>
internal sealed class TextLayout(World world)
{
    /// <summary>The width of a picture among letters, in parts of the font size.</summary>
    public const float PictureWidth = 1.2f;

    private const string Ellipsis = "…";

    private readonly MarkedText text = new();
    private readonly List<TextPiece> pieces = [];
    private readonly List<float> widths = [];
    private readonly List<(int From, int To, bool IsCut)> lines = [];

    /// <summary>The right edge of each letter, in parts of the font size.</summary>
    private float[] edges = [];

    private TextLook look;
    private Vector2 room;

    /// <summary>The font size after shrinking.</summary>
    public float Size { get; private set; }

    public TextFace Face { get; private set; }

    public float Width { get; private set; }

    public float Height => lines.Count * Size * TextLook.LineHeight;

    /// <summary>Whether the text is cut off.</summary>
    public bool IsCut { get; private set; }

    public IReadOnlyList<TextPiece> Pieces => pieces;

    public float WidthOf(int line) => widths[line];

    public void Update(in TextLook next, Vector2 into)
    {
        if (next == look && into == room)
            return;

        look = next;
        room = into;
        text.Read(JoinedLetters.Join(look.Text), look.IsPlain);
        Face = Fonts.Choose(look.Size, look.Face);
        Measure();
        Break();
        Write();
    }

    private void Measure()
    {
        var font = world.View.Fonts.Of(look.Size, Face);
        if (edges.Length <= text.Letters.Length)
            edges = new float[text.Letters.Length + 1];

        var at = 0;
        var edge = 0f;
        foreach (var letter in text.Letters.EnumerateRunes())
        {
            if (letter.Value == MarkedText.PictureSign)
            {
                edge += PictureWidth;
            }
            else if (letter.Value != '\n')
            {
                var (face, glyph) = font.Find(letter);
                edge += face.WidthOf(glyph);
            }

            for (var i = 0; i < letter.Utf16SequenceLength; i++)
                edges[++at] = edge;
        }
    }

    private void Break()
    {
        Size = look.Size;
        if (look.Fit != TextFit.Wrap)
        {
            BreakAtMarks();
            var widest = 0f;
            foreach (var (from, to, _) in lines)
                widest = MathF.Max(widest, edges[to] - edges[from]);

            if (look.Fit == TextFit.Shrink && widest * Size > room.X)
                Size = MathF.Max(look.Least, room.X / widest);

            CutLines();
            return;
        }

        for (BreakAtWords(room.X); Height > room.Y && Size > look.Least; BreakAtWords(room.X))
            Size = MathF.Max(look.Least, Size * 0.94f);

        FillLastLine();

        var most = Math.Max(1, (int)(room.Y / (Size * TextLook.LineHeight)));
        if (lines.Count > most)
        {
            lines[most - 1] = (lines[most - 1].From, lines[^1].To, true);
            lines.RemoveRange(most, lines.Count - most);
        }

        CutLines();
    }

    private void BreakAtMarks()
    {
        lines.Clear();
        var from = 0;
        for (int next; (next = text.Letters.IndexOf('\n', from)) >= 0; from = next + 1)
            lines.Add((from, next, false));

        lines.Add((from, text.Letters.Length, false));
    }

    /// <summary>
    /// Narrows the text a little if its last line is very short, as a single word there looks lost. Never adds a line.
    /// </summary>
    private void FillLastLine()
    {
        const float enough = 0.33f, step = 0.96f;
        var count = lines.Count;
        var longestWord = LongestWord();
        var width = MathF.Min(room.X, edges[text.Letters.Length] * Size);
        while (lines.Count == count && width * step > longestWord && (edges[lines[^1].To] - edges[lines[^1].From]) * Size < width * enough)
            BreakAtWords(width *= step);

        if (lines.Count > count)
            BreakAtWords(room.X);
    }

    private float LongestWord()
    {
        var longest = 0f;
        var from = 0;
        for (var i = 0; i <= text.Letters.Length; i++)
        {
            if (i < text.Letters.Length && text.Letters[i] is not (' ' or '\n'))
                continue;

            longest = MathF.Max(longest, edges[i] - edges[from]);
            from = i + 1;
        }

        return longest * Size;
    }

    private void BreakAtWords(float width)
    {
        lines.Clear();
        var letters = text.Letters;
        var from = 0;
        var gap = -1;
        for (var i = 0; i < letters.Length; i++)
        {
            if (letters[i] == '\n')
            {
                lines.Add((from, i, false));
                from = i + 1;
                gap = -1;
                continue;
            }

            if (letters[i] == ' ')
                gap = i;
            else if ((edges[i + 1] - edges[from]) * Size > width && i > from)
            {
                // A word longer than the line is broken anywhere, but not within a surrogate pair.
                var end = gap >= from ? gap : char.IsLowSurrogate(letters[i]) ? i - 1 : i;
                if (end <= from)
                    continue;

                lines.Add((from, end, false));
                from = gap >= from ? gap + 1 : end;
                gap = -1;
            }
        }

        lines.Add((from, letters.Length, false));
    }

    /// <summary>Shortens lines that are too long until an ellipsis fits behind them.</summary>
    private void CutLines()
    {
        IsCut = false;
        var ellipsis = world.View.Fonts.Of(look.Size, Face).Measure(Ellipsis);
        for (var i = 0; i < lines.Count; i++)
        {
            var (from, to, isCut) = lines[i];
            if (!isCut && (edges[to] - edges[from]) * Size <= room.X + 0.01f)
                continue;

            IsCut = true;
            while (to > from && (edges[to] - edges[from] + ellipsis) * Size > room.X || to > from && text.Letters[to - 1] == ' ')
                to--;

            if (to > from && char.IsHighSurrogate(text.Letters[to - 1]))
                to--;

            lines[i] = (from, to, true);
        }
    }

    private void Write()
    {
        pieces.Clear();
        widths.Clear();
        Width = 0;
        for (var i = 0; i < lines.Count; i++)
        {
            var (from, to, isCut) = lines[i];
            var width = Write(i, from, to, isCut);
            widths.Add(width);
            Width = MathF.Max(Width, width);
        }
    }

    private float Write(int line, int from, int to, bool isCut)
    {
        var letters = text.Letters.AsSpan(from..to);
        var isMixed = ReadingOrder.IsNeeded(letters);
        var beginsAtRight = look.BeginsAtRight || isMixed && ReadingOrder.BeginsAtRight(text.Letters);
        Span<int> seen = letters.Length <= 256 ? stackalloc int[letters.Length] : new int[letters.Length];
        if (isMixed || beginsAtRight)
            ReadingOrder.Arrange(letters, beginsAtRight, seen);

        var left = 0f;
        if (isCut && beginsAtRight)
            left = Add(line, left, Ellipsis, null);

        for (var i = 0; i < letters.Length;)
        {
            var first = from + (isMixed ? seen[i] : i);
            if (text.PictureAt(first) is { } name)
            {
                pieces.Add(new(line, left, Size, name, null, world.View.FindPicture(name)));
                left += PictureWidth * Size;
                i++;
                continue;
            }

            var color = text.ColorAt(first);
            var isSign = IsSign(text.Letters[first]);
            var end = i + 1;
            while (end < letters.Length && from + (isMixed ? seen[end] : end) is var next
                && text.ColorAt(next) == color && text.PictureAt(next) is null && IsSign(text.Letters[next]) == isSign)
                end++;

            left = Add(line, left, isMixed ? ReadingOrder.Write(letters, seen[i..end]) : Take(from + i, from + end), color);
            i = end;
        }

        return isCut && !beginsAtRight ? Add(line, left, Ellipsis, null) : left;
    }

    /// <summary>Whether it is an icon. Icons are drawn higher on the line than letters.</summary>
    private static bool IsSign(char letter) => char.GetUnicodeCategory(letter) == UnicodeCategory.PrivateUse;

    /// <summary>Returns a part of the text, without a copy when that is all of it.</summary>
    private string Take(int from, int to) => from == 0 && to == text.Letters.Length ? text.Letters : text.Letters[from..to];

    private float Add(int line, float left, string letters, Color? color)
    {
        if (letters.Length == 0)
            return left;

        var width = world.View.Fonts.Measure(letters, Size, Face);
        pieces.Add(new(line, left, width, letters, color, null));
        return left + width;
    }
}
