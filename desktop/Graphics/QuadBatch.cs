using System.Runtime.InteropServices;
using Raylib_cs;
using Color = Borvane.Engine.Color;

namespace Borvane.Desktop.Graphics;

/// <summary>
/// A corner of a quad. The fragment shader defines the meaning of <see cref="At"/>, <see cref="Rim"/> and <see cref="Shape"/>.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
internal readonly record struct QuadCorner(Vector3 Place, Vector2 At, Color Color, Color Rim, Vector4 Shape)
{
    /// <summary>Returns a point between two corners of the same quad, which have equal rims and shapes.</summary>
    public static QuadCorner Lerp(in QuadCorner a, in QuadCorner b, float part) => a with
    {
        Place = Vector3.Lerp(a.Place, b.Place, part),
        At = Vector2.Lerp(a.At, b.At, part),
        Color = Color.Lerp(a.Color, b.Color, part),
    };
}

/// <summary>Quads that are collected each frame and drawn in one call.</summary>
internal sealed unsafe class QuadBatch : IDisposable
{
    private const int MostQuads = 16000;

    private readonly List<QuadCorner> corners = [];
    private readonly StreamBuffer<QuadCorner> stream = new(4096);
    private readonly uint array = Rlgl.LoadVertexArray();
    private readonly uint indices;

    public QuadBatch(string fragment, params ReadOnlySpan<string> defines)
    {
        Program = new ShaderProgram("quad.vertex", fragment, defines);
        var order = new ushort[MostQuads * 6];
        for (var i = 0; i < MostQuads; i++)
        {
            ReadOnlySpan<int> quad = [0, 1, 2, 0, 2, 3];
            for (var j = 0; j < quad.Length; j++)
                order[i * 6 + j] = (ushort)(i * 4 + quad[j]);
        }

        Rlgl.EnableVertexArray(array);
        fixed (ushort* first = order)
            indices = Rlgl.LoadVertexBufferElement(first, order.Length * sizeof(ushort), false);

        Rlgl.DisableVertexArray();
    }

    public ShaderProgram Program { get; }

    public bool IsEmpty => corners.Count == 0;

    public int Count => corners.Count / 4;

    /// <summary>Adds a quad with its corners in order around it. Drops it when there are too many for one frame.</summary>
    public void Add(in QuadCorner a, in QuadCorner b, in QuadCorner c, in QuadCorner d)
    {
        if (corners.Count >= MostQuads * 4)
            return;

        corners.Add(a);
        corners.Add(b);
        corners.Add(c);
        corners.Add(d);
    }

    /// <summary>Draws all quads with the current shader, from both sides.</summary>
    public void Draw(Matrix4x4 toScreen)
    {
        Begin(toScreen);
        Draw(0, Count);
        End();
    }

    /// <summary>Uploads the quads to the graphics card, so that they can be drawn in several parts.</summary>
    public void Begin(Matrix4x4 toScreen)
    {
        Program.Set("toScreen", toScreen);
        var buffer = stream.Write(CollectionsMarshal.AsSpan(corners));
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableVertexArray(array);
        Rlgl.EnableVertexBuffer(buffer);
        const int real = 0x1406, small = 0x1401;
        Attribute(0, 3, real, false, 0);
        Attribute(1, 2, real, false, 12);
        Attribute(2, 4, small, true, 20);
        Attribute(3, 4, small, true, 24);
        Attribute(4, 4, real, false, 28);
        Rlgl.EnableVertexBufferElement(indices);
    }

    public void Draw(int first, int count) => Rlgl.DrawVertexArrayElements(first * 6, count * 6, null);

    public void End()
    {
        Rlgl.DisableVertexArray();
        corners.Clear();
    }

    public void Dispose()
    {
        stream.Dispose();
        Program.Dispose();
        Rlgl.UnloadVertexBuffer(indices);
        Rlgl.UnloadVertexArray(array);
    }

    private static void Attribute(uint index, int count, int type, bool normalized, int offset)
    {
        Rlgl.SetVertexAttribute(index, count, type, normalized, sizeof(QuadCorner), offset);
        Rlgl.EnableVertexAttribute(index);
    }
}
