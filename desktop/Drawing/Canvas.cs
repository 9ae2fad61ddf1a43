using Borvane.Desktop.Graphics;
using Borvane.Engine;
using Raylib_cs;
using Color = Borvane.Engine.Color;

namespace Borvane.Desktop.Drawing;

/// <summary>
/// Draws boxes, text and pictures in the order in which they are added. Everything between two changes of the picture is drawn in
/// one call. Pixels count from the lower left corner.
/// </summary>
internal sealed class Canvas : IDisposable
{
    private readonly QuadBatch quads = new("canvas.fragment");
    private readonly GlyphAtlas letters = new();
    private readonly GpuCache<Texture, GpuTexture> pictures = new(picture => new(picture));

    /// <summary>
    /// The pictures in the order of their first quads. Boxes and text don't use the picture, so they are drawn together with any.
    /// </summary>
    private readonly List<(uint Picture, int First)> parts = [];
    private Scissors scissors = Scissors.None;

    /// <summary>
    /// Values of a shape's last component that mark it as something else than a box with a border. The shader uses the same
    /// values.
    /// </summary>
    private const float IsPicture = -1, IsSoft = -2;

    /// <summary>The outline of light letters, so that they are readable on any background.</summary>
    private static readonly Color Ink = Color.Hex(0x161C31);

    /// <param name="lowColor">The colour at the lower edge, for a gradient.</param>
    public void Box(Vector2 low, Vector2 size, float corner, Color color, Color rim = default, float rimWidth = 0, float turn = 0, Color? lowColor = null) =>
        AddShape(low, size, corner, color, lowColor ?? color, rim, rimWidth, turn);

    /// <summary>Draws a box that fades out at its edges, over half of the softness on either side.</summary>
    public void SoftBox(Vector2 low, Vector2 size, float corner, Color color, Color lowColor, float softness, float turn) =>
        AddShape(low, size, corner, color, lowColor, color with { A = 0 }, IsSoft - softness, turn, softness / 2);

    /// <param name="grey">From 0, in colour, to 1, in shades of grey.</param>
    public void Picture(uint picture, Vector2 low, Vector2 size, float corner, Color tint, float grey, float turn)
    {
        if (parts.Count == 0 || parts[^1].Picture != picture)
            parts.Add((picture, quads.Count));

        AddShape(low, size, corner, tint, tint, new((byte)(grey * 255), 0, 0, 0), IsPicture, turn);
    }

    /// <inheritdoc cref="Picture(uint, Vector2, Vector2, float, Color, float, float)"/>
    public void Picture(Texture picture, Vector2 low, Vector2 size, float corner, Color tint, float grey, float turn) =>
        Picture(pictures.Get(picture).Id, low, size, corner, tint, grey, turn);

    /// <summary>
    /// Draws an arc with round ends. If it is as thick as its radius, it becomes a sector of a disc with straight edges.
    /// </summary>
    /// <param name="from">Degrees from the top, clockwise.</param>
    public void Arc(Vector2 center, float radius, float thickness, float from, float sweep, Color color)
    {
        var half = Math.Clamp(sweep, 0, 360) / 2;
        var isDisc = thickness >= radius;
        var shape = new Vector4(-2, isDisc ? radius : radius - thickness / 2, isDisc ? 0 : thickness / 2, float.DegreesToRadians(half));
        AddQuad(center, new Vector2(radius + 1), -from - half, color, color, default, shape);
    }

    /// <summary>Draws text with its baseline at a point, around which it is rotated.</summary>
    public void Text(FontStack font, ReadOnlySpan<char> text, Vector2 place, float size, Color color, TextAlign align, float rimWidth, float turn = 0)
    {
        var turned = Matrix3x2.Identity;
        if (turn != 0)
            turned = Matrix3x2.CreateRotation(float.DegreesToRadians(turn), place);

        if (align != TextAlign.Left)
            place.X -= font.Measure(text) * size * (align == TextAlign.Center ? 0.5f : 1);

        // Rounding to whole pixels keeps vertical stems sharp.
        if (turn == 0)
            place = new(MathF.Round(place.X), MathF.Round(place.Y));

        var sharpness = size / GlyphAtlas.LetterPixels * GlyphAtlas.Reach * 2;
        // The outline must have faded out where the distance field ends.
        var rim = Math.Clamp(rimWidth / sharpness, 0, MathF.Max(0, 0.5f - 0.6f / sharpness));
        var dark = Ink with { A = color.A };
        AddLetters(font, text, place, size, turned, color, dark, new(-1, rim, sharpness, 0));

        // Draws the letters again without outlines, as the outline of each would cover the letter before it. Not for transparent
        // text, which would become more opaque.
        if (rim > 0 && color.A == byte.MaxValue)
            AddLetters(font, text, place, size, turned, color, color, new(-1, 0, sharpness, 0));
    }

    /// <summary>Clips everything that is added from now on, until the next call or the end of the frame.</summary>
    public void Clip(Vector2 low, Vector2 size) => scissors = new(low, low + size);

    /// <summary>Draws everything that was added since the last call.</summary>
    public void Draw(Vector2 windowSize)
    {
        if (!quads.IsEmpty)
            DrawParts(Matrix4x4.CreateScale(2 / windowSize.X, 2 / windowSize.Y, 1) * Matrix4x4.CreateTranslation(-1, -1, 0));

        parts.Clear();
        scissors = Scissors.None;
        letters.EndFrame();
        pictures.EndFrame();
    }

    public void Dispose()
    {
        pictures.Dispose();
        letters.Dispose();
        quads.Dispose();
    }

    private void DrawParts(Matrix4x4 toScreen)
    {
        Rlgl.DisableDepthTest();
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        quads.Program.Use();
        quads.Program.SetTexture("letters", 0, letters.Texture);
        quads.Program.SetTexture("picture", 1, letters.Texture);
        quads.Begin(toScreen);
        var first = 0;
        foreach (var (picture, next) in parts)
        {
            quads.Draw(first, next - first);
            quads.Program.SetTexture("picture", 1, picture);
            first = next;
        }

        quads.Draw(first, quads.Count - first);
        quads.End();
        Rlgl.DisableShader();
    }

    /// <param name="reach">How many pixels the shape is visible beyond its edges.</param>
    private void AddShape(Vector2 low, Vector2 size, float corner, Color highColor, Color lowColor, Color rim, float kind, float turn, float reach = 0)
    {
        var half = size / 2;
        // One more pixel on each side for anti-aliasing.
        AddQuad(low + half, half + new Vector2(reach + 1), turn, highColor, lowColor, rim, new(half, MathF.Min(corner, MathF.Min(half.X, half.Y)), kind));
    }

    private void AddQuad(Vector2 center, Vector2 reach, float turn, Color highColor, Color lowColor, Color rim, Vector4 shape)
    {
        var turned = Matrix3x2.CreateRotation(float.DegreesToRadians(turn), center);
        QuadCorner At(float x, float y) =>
            new(new(Vector2.Transform(center + new Vector2(x, y), turned), 0), new(x, y), y < 0 ? lowColor : highColor, rim, shape);
        scissors.Add(quads, At(-reach.X, -reach.Y), At(reach.X, -reach.Y), At(reach.X, reach.Y), At(-reach.X, reach.Y));
    }

    private void AddLetters(FontStack font, ReadOnlySpan<char> text, Vector2 place, float size, Matrix3x2 turned, Color color, Color rim, Vector4 shape)
    {
        foreach (var letter in text.EnumerateRunes())
        {
            var (face, index) = font.Find(letter);
            var glyph = letters.Get(face, index);
            if (glyph.High != glyph.Low)
                AddLetter(place + glyph.Low * size, place + glyph.High * size, turned, glyph, color, rim, shape);

            place.X += glyph.Width * size;
        }
    }

    private void AddLetter(Vector2 low, Vector2 high, Matrix3x2 turned, in Glyph glyph, Color color, Color rim, Vector4 shape)
    {
        QuadCorner At(float x, float y, float atX, float atY) =>
            new(new(Vector2.Transform(new(x, y), turned), 0), new(atX, atY), color, rim, shape);
        var (atLow, atHigh) = (glyph.AtlasLow, glyph.AtlasHigh);
        scissors.Add(
            quads,
            At(low.X, low.Y, atLow.X, atLow.Y),
            At(high.X, low.Y, atHigh.X, atLow.Y),
            At(high.X, high.Y, atHigh.X, atHigh.Y),
            At(low.X, high.Y, atLow.X, atHigh.Y));
    }
}
