using Borvane.Desktop.Graphics;
using Borvane.Engine;

namespace Borvane.Desktop.Drawing;

/// <summary>Meshes that the graphics card has. Each is sent when it is first seen, and dropped when nobody has seen it for long.</summary>
internal sealed class MeshStore : IDisposable
{
    private const int FramesKept = 2000;

    private readonly Dictionary<MeshData, Entry> entries = [];
    private int frame;

    public GpuMesh Get(MeshData data)
    {
        if (!entries.TryGetValue(data, out var entry))
            entries[data] = entry = new Entry(new GpuMesh(data));

        entry.LastSeen = frame;
        return entry.Mesh;
    }

    public void EndFrame()
    {
        if (++frame % (FramesKept / 4) != 0)
            return;

        foreach (var (data, entry) in entries)
        {
            if (frame - entry.LastSeen < FramesKept)
                continue;

            entry.Mesh.Dispose();
            entries.Remove(data);
        }
    }

    public void Dispose()
    {
        foreach (var entry in entries.Values)
            entry.Mesh.Dispose();
    }

    private sealed class Entry(GpuMesh mesh)
    {
        public GpuMesh Mesh { get; } = mesh;

        public int LastSeen { get; set; }
    }
}
