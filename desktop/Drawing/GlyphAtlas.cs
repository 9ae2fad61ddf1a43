using Borvane.Desktop.Graphics;
using Borvane.Engine;
using Raylib_cs;

namespace Borvane.Desktop.Drawing;

/// <summary>The position of a letter in the atlas, and the box around it as a share of the font size.</summary>
internal readonly record struct Glyph(Vector2 AtlasLow, Vector2 AtlasHigh, Vector2 Low, Vector2 High, float Width);

/// <summary>
/// Stores letters as signed distance fields, so that one small texture is sharp at every size and can draw outlines. Each letter
/// is added when it is first needed, which takes a tenth of a millisecond.
/// </summary>
internal sealed unsafe class GlyphAtlas : IDisposable
{
    public const int LetterPixels = 44;
    public const int Reach = 8;
    private const int Size = 2048;

    private readonly Dictionary<(Typeface, int), Glyph> glyphs = [];
    private readonly List<(Vector2 From, Vector2 To)> lines = [];
    private int nextX = 4, nextY = 4, rowHeight;
    private bool isFull;

    public GlyphAtlas()
    {
        fixed (byte* empty = new byte[Size * Size])
            Texture = Rlgl.LoadTexture(empty, Size, Size, PixelFormat.UncompressedGrayscale, 1);

        RenderTarget.SetFilter(Texture, smooth: true);
    }

    public uint Texture { get; }

    public Glyph Get(Typeface face, int glyph)
    {
        if (!glyphs.TryGetValue((face, glyph), out var known))
            glyphs[(face, glyph)] = known = Draw(face, glyph);

        return known;
    }

    /// <summary>Clears the atlas if it became full. Letters that are still needed are added again.</summary>
    public void EndFrame()
    {
        if (!isFull)
            return;

        isFull = false;
        glyphs.Clear();
        nextX = 4;
        nextY = 4;
        rowHeight = 0;
    }

    public void Dispose() => Rlgl.UnloadTexture(Texture);

    private Glyph Draw(Typeface face, int glyph)
    {
        lines.Clear();
        face.Outline(glyph, lines);
        var width = face.WidthOf(glyph);
        if (lines.Count == 0)
            return new(default, default, default, default, width);

        var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var (from, to) in lines)
            (low, high) = (Vector2.Min(low, Vector2.Min(from, to)), Vector2.Max(high, Vector2.Max(from, to)));

        // Rows are padded to four bytes, as OpenGL expects them.
        var corner = new Vector2(MathF.Floor(low.X * LetterPixels), MathF.Floor(low.Y * LetterPixels)) - new Vector2(Reach);
        var columns = ((int)MathF.Ceiling(high.X * LetterPixels - corner.X) + Reach + 3) & ~3;
        var rows = (int)MathF.Ceiling(high.Y * LetterPixels - corner.Y) + Reach;
        // The atlas is full, but other letters of this frame still use it: this letter stays invisible until the next frame.
        if (!TryReserve(columns, rows, out var place))
            return new(default, default, default, default, width);

        var pixels = DistanceField.Draw(lines, corner, LetterPixels, columns, rows, Reach);
        fixed (byte* first = pixels)
            Rlgl.UpdateTexture(Texture, (int)place.X, (int)place.Y, columns, rows, PixelFormat.UncompressedGrayscale, first);

        var size = new Vector2(columns, rows);
        return new(place / Size, (place + size) / Size, corner / LetterPixels, (corner + size) / LetterPixels, width);
    }

    private bool TryReserve(int columns, int rows, out Vector2 place)
    {
        if (nextX + columns > Size)
        {
            nextX = 4;
            nextY = nextY + rowHeight;
            rowHeight = 0;
        }

        place = new(nextX, nextY);
        isFull |= nextY + rows > Size;
        if (isFull)
            return false;

        nextX += columns;
        rowHeight = Math.Max(rowHeight, rows);
        return true;
    }
}
