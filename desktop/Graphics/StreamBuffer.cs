using Raylib_cs;

namespace Borvane.Desktop.Graphics;

/// <summary>
/// A buffer on the graphics card that is rewritten each frame. It rotates between three, so that writing never waits for drawing.
/// </summary>
internal sealed unsafe class StreamBuffer<T>(int firstCapacity) : IDisposable
    where T : unmanaged
{
    private readonly uint[] buffers = new uint[3];
    private readonly int[] capacities = new int[3];
    private int turn;

    /// <summary>Uploads the items and returns the buffer that contains them.</summary>
    public uint Write(ReadOnlySpan<T> items)
    {
        turn = (turn + 1) % buffers.Length;
        if (items.Length > capacities[turn] || buffers[turn] == 0)
        {
            if (buffers[turn] != 0)
                Rlgl.UnloadVertexBuffer(buffers[turn]);

            capacities[turn] = Math.Max(firstCapacity, items.Length * 3 / 2);
            buffers[turn] = Rlgl.LoadVertexBuffer(null, capacities[turn] * sizeof(T), true);
        }

        if (items.Length > 0)
        {
            fixed (T* first = items)
                Rlgl.UpdateVertexBuffer(buffers[turn], first, items.Length * sizeof(T), 0);
        }

        return buffers[turn];
    }

    public void Dispose()
    {
        foreach (var buffer in buffers)
        {
            if (buffer != 0)
                Rlgl.UnloadVertexBuffer(buffer);
        }
    }
}
