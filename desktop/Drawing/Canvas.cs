using Borvane.Desktop.Graphics;
using Borvane.Engine;
using Raylib_cs;
using Color = Borvane.Engine.Color;

namespace Borvane.Desktop.Drawing;

/// <summary>
/// Draws boxes, text and pictures, each over those before it: in one go, but for a break where another picture comes. Pixels
/// count from the lower left corner.
/// </summary>
internal sealed class Canvas : IDisposable
{
    private readonly QuadBatch quads = new("canvas.fragment");
    private readonly GlyphAtlas letters = new();
    private readonly CardStore<Texture, GpuTexture> pictures = new(picture => new(picture));

    /// <summary>The pictures in the order of their first quads. Boxes and text draw with any of them.</summary>
    private readonly List<(uint Picture, int First)> parts = [];
    private Scissors scissors = Scissors.None;

    /// <param name="lowColor">The colour at the lower edge, if it is another.</param>
    public void Box(Vector2 low, Vector2 size, float corner, Color color, Color rim = default, float rimWidth = 0, float turn = 0, Color? lowColor = null) =>
        AddShape(low, size, corner, color, lowColor ?? color, rim, rimWidth, turn);

    public void Picture(Texture picture, Vector2 low, Vector2 size, float corner, Color tint, float turn)
    {
        var id = pictures.Get(picture).Id;
        if (parts.Count == 0 || parts[^1].Picture != id)
            parts.Add((id, quads.Count));

        const float isPicture = -1;
        AddShape(low, size, corner, tint, tint, tint with { A = 0 }, isPicture, turn);
    }

    /// <summary>Places the text's line (where letters stand) at a point.</summary>
    public void Text(FontStack font, ReadOnlySpan<char> text, Vector2 place, float size, Color color, TextAlign align, float rimWidth)
    {
        if (align != TextAlign.Left)
            place.X -= font.Measure(text) * size * (align == TextAlign.Center ? 0.5f : 1);

        // Whole pixels keep upright stems sharp.
        place = new(MathF.Round(place.X), MathF.Round(place.Y));
        var sharpness = size / GlyphAtlas.LetterPixels * GlyphAtlas.Reach * 2;
        var rim = MathF.Min(rimWidth / sharpness, 0.46f);
        var dark = new Color(10, 13, 24, (byte)(color.A * 0.9f));
        foreach (var letter in text.EnumerateRunes())
        {
            var (face, index) = font.Find(letter);
            var glyph = letters.Get(face, index);
            if (glyph.High != glyph.Low)
                AddLetter(place + glyph.Low * size, place + glyph.High * size, glyph.AtlasLow, glyph.AtlasHigh, color, dark, new(-1, rim, sharpness, 0));

            place.X += glyph.Width * size;
        }
    }

    /// <summary>Only what lies within is drawn from now on, until the next call or the end of the frame.</summary>
    public void Clip(Vector2 low, Vector2 size) => scissors = new(low, low + size);

    /// <summary>Draws what was added since the last time.</summary>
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

    private void AddShape(Vector2 low, Vector2 size, float corner, Color highColor, Color lowColor, Color rim, float rimWidth, float turn)
    {
        var half = size / 2;
        var center = low + half;
        var shape = new Vector4(half, MathF.Min(corner, MathF.Min(half.X, half.Y)), rimWidth);
        // A pixel more on each side for soft edges.
        var reach = half + Vector2.One;
        var turned = Matrix3x2.CreateRotation(float.DegreesToRadians(turn), center);
        QuadCorner At(float x, float y) =>
            new(new(Vector2.Transform(center + new Vector2(x, y), turned), 0), new(x, y), y < 0 ? lowColor : highColor, rim, shape);
        scissors.Add(quads, At(-reach.X, -reach.Y), At(reach.X, -reach.Y), At(reach.X, reach.Y), At(-reach.X, reach.Y));
    }

    private void AddLetter(Vector2 low, Vector2 high, Vector2 atLow, Vector2 atHigh, Color color, Color rim, Vector4 shape) => scissors.Add(
        quads,
        new(new(low, 0), atLow, color, rim, shape),
        new(new(high.X, low.Y, 0), new(atHigh.X, atLow.Y), color, rim, shape),
        new(new(high, 0), atHigh, color, rim, shape),
        new(new(low.X, high.Y, 0), new(atLow.X, atHigh.Y), color, rim, shape));
}
