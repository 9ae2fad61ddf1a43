using System.Runtime.CompilerServices;
using Borvane.Engine;
using Raylib_cs;

namespace Borvane.Desktop.Graphics;

/// <summary>A mesh in the graphics card's memory.</summary>
internal sealed unsafe class GpuMesh : IDisposable
{
    private const int Float = 0x1406, Byte = 0x1401;
    private const int FirstInstanceAttribute = 6;

    private readonly uint array;
    private readonly uint vertices;
    private readonly uint indices;

    public GpuMesh(MeshData data)
    {
        Data = data;
        array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        fixed (MeshVertex* first = data.Vertices)
            vertices = Rlgl.LoadVertexBuffer(first, data.Vertices.Length * sizeof(MeshVertex), false);

        var stride = sizeof(MeshVertex);
        Attribute(0, 3, Float, false, stride, 0);
        Attribute(1, 3, Float, false, stride, 12);
        Attribute(2, 4, Byte, true, stride, 24);
        Attribute(3, 4, Byte, true, stride, 28);
        Attribute(4, 4, Byte, false, stride, 32);
        Attribute(5, 4, Byte, true, stride, 36);
        fixed (ushort* first = data.Indices)
            indices = Rlgl.LoadVertexBufferElement(first, data.Indices.Length * sizeof(ushort), false);

        Rlgl.DisableVertexArray();
    }

    public MeshData Data { get; }

    /// <summary>Draws the mesh for a range of instances in the buffer.</summary>
    public void Draw(uint instanceBuffer, int firstInstance, int count)
    {
        Rlgl.EnableVertexArray(array);
        Rlgl.EnableVertexBuffer(instanceBuffer);
        var stride = Unsafe.SizeOf<Instance>();
        var start = firstInstance * Unsafe.SizeOf<Instance>();
        for (var row = 0; row < 3; row++)
            InstanceAttribute(FirstInstanceAttribute + row, Float, false, stride, start + row * 16);

        for (var look = 0; look < 3; look++)
            InstanceAttribute(FirstInstanceAttribute + 3 + look, Byte, true, stride, start + 48 + look * 4);

        Rlgl.DrawVertexArrayElementsInstanced(0, Data.Indices.Length, null, count);
    }

    public void Dispose()
    {
        Rlgl.UnloadVertexArray(array);
        Rlgl.UnloadVertexBuffer(vertices);
        Rlgl.UnloadVertexBuffer(indices);
    }

    private static void Attribute(int index, int size, int type, bool normalized, int stride, int offset)
    {
        Rlgl.SetVertexAttribute((uint)index, size, type, normalized, stride, offset);
        Rlgl.EnableVertexAttribute((uint)index);
    }

    private static void InstanceAttribute(int index, int type, bool normalized, int stride, int offset)
    {
        Attribute(index, 4, type, normalized, stride, offset);
        Rlgl.SetVertexAttributeDivisor((uint)index, 1);
    }
}
