using System.Buffers.Binary;
using System.Text;

namespace Borvane.Engine;

/// <summary>A font file: how wide its letters are, and their outlines. Sizes are parts of the font size (em).</summary>
public sealed class Typeface
{
    private readonly byte[] data;
    private readonly Dictionary<string, int> tables = [];
    private readonly Dictionary<int, int> glyphs = [];
    private readonly float unit;
    private readonly bool hasLongPlaces;
    private readonly int widthCount;

    public Typeface(byte[] data)
    {
        this.data = data;
        for (var i = 0; i < Short(4); i++)
            tables[Encoding.ASCII.GetString(data, 12 + i * 16, 4)] = Int(12 + i * 16 + 8);

        if (!tables.ContainsKey("glyf") || !tables.ContainsKey("cmap"))
            throw new InvalidDataException("This is not a TrueType font with outlines.");

        unit = 1f / Short(tables["head"] + 18);
        hasLongPlaces = Short(tables["head"] + 50) != 0;
        Ascent = Signed(tables["hhea"] + 4) * unit;
        Descent = -Signed(tables["hhea"] + 6) * unit;
        widthCount = Short(tables["hhea"] + 34);
        ReadLetters();
        CapHeight = GlyphOf(new('H')) is var capital and not 0 ? HeightOf(capital) : 1;
    }

    /// <summary>How far letters reach above the baseline.</summary>
    public float Ascent { get; }

    public float Descent { get; }

    /// <summary>The height of its capitals; 1 for a font of icons.</summary>
    public float CapHeight { get; }

    /// <summary>The glyph of a letter; 0, an empty box, for letters that the font lacks.</summary>
    public int GlyphOf(Rune letter) => glyphs.GetValueOrDefault(letter.Value);

    public float WidthOf(int glyph) => Short(tables["hmtx"] + Math.Min(glyph, widthCount - 1) * 4) * unit;

    public float Measure(ReadOnlySpan<char> text)
    {
        var width = 0f;
        foreach (var letter in text.EnumerateRunes())
            width += WidthOf(GlyphOf(letter));

        return width;
    }

    /// <summary>How far a glyph reaches above the baseline.</summary>
    private float HeightOf(int glyph)
    {
        var places = tables["loca"];
        var from = hasLongPlaces ? Int(places + glyph * 4) : Short(places + glyph * 2) * 2;
        return Signed(tables["glyf"] + from + 8) * unit;
    }

    /// <summary>Adds the outline of a glyph as short straight lines, all with the inside on the same side.</summary>
    public void Outline(int glyph, List<(Vector2 From, Vector2 To)> lines) => Outline(glyph, lines, Vector2.Zero, 0);

    private void Outline(int glyph, List<(Vector2 From, Vector2 To)> lines, Vector2 offset, int depth)
    {
        var places = tables["loca"];
        var start = tables["glyf"];
        var (from, to) = hasLongPlaces
            ? (Int(places + glyph * 4), Int(places + glyph * 4 + 4))
            : (Short(places + glyph * 2) * 2, Short(places + glyph * 2 + 2) * 2);
        if (from == to || depth > 4)
            return;

        var contours = Signed(start + from);
        if (contours < 0)
            OutlineParts(start + from + 10, lines, offset, depth);
        else
            OutlineContours(start + from + 10, contours, lines, offset);
    }

    /// <summary>Adds the outline of a glyph that consists of others, such as an accented letter.</summary>
    private void OutlineParts(int at, List<(Vector2 From, Vector2 To)> lines, Vector2 offset, int depth)
    {
        const int wideArguments = 1, areOffsets = 2, hasScale = 8, hasMore = 32, hasTwoScales = 64, hasMatrix = 128;
        int flags;
        do
        {
            flags = Short(at);
            var part = Short(at + 2);
            var isWide = (flags & wideArguments) != 0;
            var move = isWide ? new Vector2(Signed(at + 4), Signed(at + 6)) : new Vector2((sbyte)data[at + 4], (sbyte)data[at + 5]);
            Outline(part, lines, (flags & areOffsets) != 0 ? offset + move * unit : offset, depth + 1);
            at += (isWide ? 8 : 6) + ((flags & hasScale) != 0 ? 2 : (flags & hasTwoScales) != 0 ? 4 : (flags & hasMatrix) != 0 ? 8 : 0);
        }
        while ((flags & hasMore) != 0);
    }

    private void OutlineContours(int at, int contours, List<(Vector2 From, Vector2 To)> lines, Vector2 offset)
    {
        const int onCurve = 1, shortX = 2, shortY = 4, repeat = 8, sameX = 16, sameY = 32;
        var count = Short(at + contours * 2 - 2) + 1;
        var cursor = at + contours * 2;
        cursor += 2 + Short(cursor);
        var flags = new byte[count];
        for (var i = 0; i < count; i++)
        {
            flags[i] = data[cursor++];
            if ((flags[i] & repeat) == 0)
                continue;

            for (var times = data[cursor++]; times > 0; times--, i++)
                flags[i + 1] = flags[i];
        }

        var points = new Vector2[count];
        for (var axis = 0; axis < 2; axis++)
        {
            var small = axis == 0 ? shortX : shortY;
            var same = axis == 0 ? sameX : sameY;
            var value = 0;
            for (var i = 0; i < count; i++)
            {
                if ((flags[i] & small) != 0)
                    value += (flags[i] & same) != 0 ? data[cursor++] : -data[cursor++];
                else if ((flags[i] & same) == 0)
                {
                    value = value + Signed(cursor);
                    cursor = cursor + 2;
                }

                points[i][axis] = value * unit + offset[axis];
            }
        }

        var first = 0;
        for (var contour = 0; contour < contours; contour++)
        {
            var end = Short(at + contour * 2) + 1;
            Trace(points.AsSpan(first, end - first), flags.AsSpan(first, end - first), onCurve, lines);
            first = end;
        }
    }

    /// <summary>Turns a contour into lines. Halfway between two successive control points lies a point of the curve.</summary>
    private static void Trace(ReadOnlySpan<Vector2> points, ReadOnlySpan<byte> flags, int onCurve, List<(Vector2 From, Vector2 To)> lines)
    {
        if (points.Length < 2)
            return;

        var last = points.Length - 1;
        var pen = (flags[0] & onCurve) != 0 ? points[0] : (flags[last] & onCurve) != 0 ? points[last] : (points[0] + points[last]) / 2;
        var start = pen;
        for (var i = 0; i < points.Length; i++)
        {
            if ((flags[i] & onCurve) != 0)
            {
                Line(pen, points[i], lines);
                pen = points[i];
                continue;
            }

            var next = (i + 1) % points.Length;
            var end = i == last ? start : (flags[next] & onCurve) != 0 ? points[next] : (points[i] + points[next]) / 2;
            const int steps = 4;
            var from = pen;
            for (var step = 1; step <= steps; step++)
            {
                var part = step / (float)steps;
                var to = Vector2.Lerp(Vector2.Lerp(pen, points[i], part), Vector2.Lerp(points[i], end, part), part);
                Line(from, to, lines);
                from = to;
            }

            pen = end;
        }

        Line(pen, start, lines);
    }

    private static void Line(Vector2 from, Vector2 to, List<(Vector2 From, Vector2 To)> lines)
    {
        if (from != to)
            lines.Add((from, to));
    }

    private void ReadLetters()
    {
        var map = tables["cmap"];
        for (var i = 0; i < Short(map + 2); i++)
        {
            var table = map + Int(map + 4 + i * 8 + 4);
            switch (Short(table))
            {
                case 4:
                    ReadSegments(table);
                    break;
                case 12:
                    ReadGroups(table);
                    break;
            }
        }
    }

    private void ReadSegments(int table)
    {
        var doubled = Short(table + 6);
        for (var segment = 0; segment < doubled; segment += 2)
        {
            var last = Short(table + 14 + segment);
            var first = Short(table + 16 + doubled + segment);
            var shift = Short(table + 16 + doubled * 2 + segment);
            var indirect = table + 16 + doubled * 3 + segment;
            for (var letter = first; letter <= last && letter != 0xFFFF; letter++)
            {
                var glyph = letter;
                if (Short(indirect) != 0)
                    glyph = Short(indirect + Short(indirect) + (letter - first) * 2);

                if (glyph != 0 || Short(indirect) == 0)
                    glyphs.TryAdd(letter, (glyph + shift) & 0xFFFF);
            }
        }
    }

    private void ReadGroups(int table)
    {
        for (var group = 0; group < Int(table + 12); group++)
        {
            var first = Int(table + 16 + group * 12);
            var last = Int(table + 20 + group * 12);
            var glyph = Int(table + 24 + group * 12);
            for (var letter = first; letter <= last; letter++)
                glyphs.TryAdd(letter, glyph + letter - first);
        }
    }

    private int Short(int at) => BinaryPrimitives.ReadUInt16BigEndian(data.AsSpan(at));

    private int Signed(int at) => BinaryPrimitives.ReadInt16BigEndian(data.AsSpan(at));

    private int Int(int at) => BinaryPrimitives.ReadInt32BigEndian(data.AsSpan(at));
}
