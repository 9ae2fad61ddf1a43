using Borvane.Desktop.Graphics;
using Borvane.Engine;
using Raylib_cs;
using Color = Borvane.Engine.Color;

namespace Borvane.Desktop.Drawing;

/// <summary>Draws boxes and text over the picture, all of it in one go. Pixels count from the lower left corner.</summary>
internal sealed class Canvas : IDisposable
{
    private readonly QuadBatch quads = new("canvas.fragment");
    private readonly GlyphAtlas letters = new();
    private readonly Typeface plain = Load("SemiBold");
    private readonly Typeface heavy = Load("ExtraBold");

    public void Box(Vector2 low, Vector2 size, float corner, Color color, Color rim = default, float rimWidth = 0, float turn = 0)
    {
        var half = size / 2;
        var center = low + size / 2;
        var shape = new Vector4(half, MathF.Min(corner, MathF.Min(half.X, half.Y)), rimWidth);
        // A pixel more on each side for soft edges.
        var reach = half + Vector2.One;
        var turned = Matrix3x2.CreateRotation(float.DegreesToRadians(turn), center);
        QuadCorner At(float x, float y) => new(new(Vector2.Transform(center + new Vector2(x, y), turned), 0), new(x, y), color, rim, shape);
        quads.Add(At(-reach.X, -reach.Y), At(reach.X, -reach.Y), At(reach.X, reach.Y), At(-reach.X, reach.Y));
    }

    /// <summary>Places the text's line (where letters stand) at a point.</summary>
    public void Text(ReadOnlySpan<char> text, Vector2 place, float size, Color color, TextAlign align, float rimWidth = 1.4f, bool isHeavy = false)
    {
        var face = isHeavy ? heavy : plain;
        place.X -= face.Measure(text) * size * align switch { TextAlign.Center => 0.5f, TextAlign.Right => 1, _ => 0 };
        // Whole pixels keep upright stems sharp.
        place = new(MathF.Round(place.X), MathF.Round(place.Y));
        var sharpness = size / GlyphAtlas.LetterPixels * GlyphAtlas.Reach * 2;
        var rim = MathF.Min(rimWidth / sharpness, 0.46f);
        var dark = new Color(10, 13, 24, (byte)(color.A * 0.9f));
        foreach (var letter in text.EnumerateRunes())
        {
            var glyph = letters.Get(face, letter);
            if (glyph.High != glyph.Low)
                AddLetter(place + glyph.Low * size, place + glyph.High * size, glyph.AtlasLow, glyph.AtlasHigh, color, dark, new(-1, rim, sharpness, 0));

            place.X += glyph.Width * size;
        }
    }

    /// <summary>Draws what was added since the last time.</summary>
    public void Draw(Vector2 windowSize)
    {
        if (quads.IsEmpty)
            return;

        Rlgl.DisableDepthTest();
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        quads.Program.Use();
        quads.Program.SetTexture("letters", 0, letters.Texture);
        quads.Draw(Matrix4x4.CreateScale(2 / windowSize.X, 2 / windowSize.Y, 1) * Matrix4x4.CreateTranslation(-1, -1, 0));
        Rlgl.DisableShader();
    }

    public void Dispose()
    {
        letters.Dispose();
        quads.Dispose();
    }

    private static Typeface Load(string weight) => Typeface.Load(Path.Combine(AppContext.BaseDirectory, "fonts", $"OpenSans-{weight}.ttf"));

    private void AddLetter(Vector2 low, Vector2 high, Vector2 atLow, Vector2 atHigh, Color color, Color rim, Vector4 shape) => quads.Add(
        new(new(low, 0), atLow, color, rim, shape),
        new(new(high.X, low.Y, 0), new(atHigh.X, atLow.Y), color, rim, shape),
        new(new(high, 0), atHigh, color, rim, shape),
        new(new(low.X, high.Y, 0), new(atLow.X, atHigh.Y), color, rim, shape));
}
