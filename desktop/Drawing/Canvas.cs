using System.Runtime.InteropServices;
using Borvane.Desktop.Graphics;
using Borvane.Engine;
using Raylib_cs;
using Color = Borvane.Engine.Color;

namespace Borvane.Desktop.Drawing;

/// <summary>Draws boxes and text over the picture, all of it in one go. Pixels count from the lower left corner.</summary>
internal sealed unsafe class Canvas : IDisposable
{
    private const int MostBoxes = 16000;

    private readonly List<Corner> corners = [];
    private readonly StreamBuffer<Corner> stream = new(4096);
    private readonly ShaderProgram program = new("canvas.vertex", "canvas.fragment");
    private readonly uint array = Rlgl.LoadVertexArray();
    private readonly uint indices;

    public Canvas(Typeface face)
    {
        Letters = new GlyphAtlas(face);
        var order = new ushort[MostBoxes * 6];
        for (var i = 0; i < MostBoxes; i++)
        {
            ReadOnlySpan<int> box = [0, 1, 2, 0, 2, 3];
            for (var j = 0; j < box.Length; j++)
                order[i * 6 + j] = (ushort)(i * 4 + box[j]);
        }

        Rlgl.EnableVertexArray(array);
        fixed (ushort* first = order)
            indices = Rlgl.LoadVertexBufferElement(first, order.Length * sizeof(ushort), false);

        Rlgl.DisableVertexArray();
    }

    public GlyphAtlas Letters { get; }

    public void Box(Vector2 low, Vector2 size, float corner, Color color, Color rim = default, float rimWidth = 0)
    {
        var (half, center) = (size / 2, low + size / 2);
        var shape = new Vector4(half, MathF.Min(corner, MathF.Min(half.X, half.Y)), rimWidth);
        // A pixel more on each side for soft edges.
        var reach = half + Vector2.One;
        Add(center - reach, center + reach, -reach, reach, color, rim, shape);
    }

    /// <summary>Places the text's line (where letters stand) at a point.</summary>
    public void Text(ReadOnlySpan<char> text, Vector2 place, float size, Color color, TextAlign align, float rimWidth = 1.4f)
    {
        place.X -= Letters.Face.Measure(text) * size * align switch { TextAlign.Center => 0.5f, TextAlign.Right => 1, _ => 0 };
        // Whole pixels keep upright stems sharp.
        place = new(MathF.Round(place.X), MathF.Round(place.Y));
        var sharpness = size / GlyphAtlas.LetterPixels * GlyphAtlas.Reach * 2;
        var rim = MathF.Min(rimWidth / sharpness, 0.46f);
        var dark = new Color(10, 13, 24, (byte)(color.A * 0.9f));
        foreach (var letter in text.EnumerateRunes())
        {
            var glyph = Letters.Get(letter);
            if (glyph.High != glyph.Low)
                Add(place + glyph.Low * size, place + glyph.High * size, glyph.AtlasLow, glyph.AtlasHigh, color, dark, new(-1, rim, sharpness, 0));

            place.X += glyph.Width * size;
        }
    }

    /// <summary>Draws what was added since the last time.</summary>
    public void Draw(Vector2 windowSize)
    {
        if (corners.Count == 0)
            return;

        Rlgl.DisableDepthTest();
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        program.Use();
        program.Set("size", windowSize);
        program.SetTexture("letters", 0, Letters.Texture);

        var buffer = stream.Write(CollectionsMarshal.AsSpan(corners));
        Rlgl.EnableVertexArray(array);
        Rlgl.EnableVertexBuffer(buffer);
        const int real = 0x1406, small = 0x1401;
        Attribute(0, 2, real, false, 0);
        Attribute(1, 2, real, false, 8);
        Attribute(2, 4, small, true, 16);
        Attribute(3, 4, small, true, 20);
        Attribute(4, 4, real, false, 24);
        Rlgl.EnableVertexBufferElement(indices);
        Rlgl.DrawVertexArrayElements(0, corners.Count / 4 * 6, null);
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        corners.Clear();
    }

    public void Dispose()
    {
        Letters.Dispose();
        stream.Dispose();
        program.Dispose();
        Rlgl.UnloadVertexBuffer(indices);
        Rlgl.UnloadVertexArray(array);
    }

    private static void Attribute(uint index, int count, int type, bool normalized, int offset)
    {
        Rlgl.SetVertexAttribute(index, count, type, normalized, sizeof(Corner), offset);
        Rlgl.EnableVertexAttribute(index);
    }

    private void Add(Vector2 low, Vector2 high, Vector2 atLow, Vector2 atHigh, Color color, Color rim, Vector4 shape)
    {
        if (corners.Count >= MostBoxes * 4)
            return;

        corners.Add(new(low, atLow, color, rim, shape));
        corners.Add(new(new(high.X, low.Y), new(atHigh.X, atLow.Y), color, rim, shape));
        corners.Add(new(high, atHigh, color, rim, shape));
        corners.Add(new(new(low.X, high.Y), new(atLow.X, atHigh.Y), color, rim, shape));
    }

    [StructLayout(LayoutKind.Sequential)]
    private readonly record struct Corner(Vector2 Place, Vector2 At, Color Color, Color Rim, Vector4 Shape);
}
