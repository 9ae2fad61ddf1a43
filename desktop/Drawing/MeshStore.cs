using Borvane.Desktop.Graphics;
using Borvane.Engine;

namespace Borvane.Desktop.Drawing;

/// <summary>Meshes that the graphics card has, each sent once when it is first seen.</summary>
internal sealed class MeshStore : IDisposable
{
    private readonly Dictionary<MeshData, GpuMesh> meshes = [];

    public GpuMesh Get(MeshData data)
    {
        if (!meshes.TryGetValue(data, out var mesh))
            meshes[data] = mesh = new GpuMesh(data);

        return mesh;
    }

    public void Dispose()
    {
        foreach (var mesh in meshes.Values)
            mesh.Dispose();
    }
}
