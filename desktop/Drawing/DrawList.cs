using System.Runtime.InteropServices;
using Borvane.Desktop.Graphics;
using Borvane.Engine;

namespace Borvane.Desktop.Drawing;

/// <summary>What one eye sees in this frame, gathered by mesh so that equal things are drawn at once.</summary>
internal sealed class DrawList(GpuCache<MeshData, GpuMesh> meshes, Sights? sights = null) : IDisposable
{
    /// <summary>The radius that a blurred thing must have, for each metre of the way there.</summary>
    private const float Smallest = 0.05f;

    private readonly Dictionary<MeshData, Batch> batches = [];
    private readonly List<Batch> used = [];
    private readonly List<(Batch Batch, ModelView View)> figures = [];
    private readonly List<Instance> instances = [];
    private readonly StreamBuffer<Instance> stream = new(1024);
    private uint buffer;

    /// <summary>Triangles that the last gathering found.</summary>
    public int Triangles { get; private set; }

    public int Draws => used.Count + figures.Count;

    /// <param name="blurred">The eye, and how many metres away the picture begins to blur: there small things are left out.</param>
    public void Gather(List<ModelView> views, in Frustum frustum, int layers, bool details, bool shadows, (Vector3 Eye, float From)? blurred = null)
    {
        foreach (var batch in used)
            batch.Instances.Clear();

        // Meshes that are gone must not be held here.
        if (batches.Count > used.Count * 4 + 200)
            batches.Clear();

        used.Clear();
        figures.Clear();
        Triangles = 0;
        foreach (var view in CollectionsMarshal.AsSpan(views))
        {
            var sceneObject = view.Object;
            if ((layers & 1 << sceneObject.Layer) == 0 || view.IsDetail && !details || shadows && !view.CastsShadow || view.Opacity <= 0)
                continue;

            var scale = Vector3.Abs(sceneObject.Scale);
            var size = MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z));
            foreach (var mesh in shadows ? view.Model.Shades : view.Model.Meshes)
            {
                // A pose may reach a little beyond the model at rest.
                var radius = mesh.Radius * size * (mesh.Kind == MeshKind.Skinned ? 1.5f : 1);
                var center = sceneObject.ToWorld(mesh.Center);
                var presence = blurred is { } far ? Presence(radius, Vector3.Distance(center, far.Eye), far.From) : 1;
                if (presence > 0 && frustum.Shows(center, radius))
                    Add(mesh, new Instance(sceneObject.WorldMatrix, view, presence, view.GivesWay && sights?.MayHide(center, radius) == true), view);
            }
        }

        Write();
    }

    public void Draw(MeshKind kind, ShaderProgram program)
    {
        if (kind == MeshKind.Skinned)
        {
            DrawFigures(program);
            return;
        }

        foreach (var batch in used)
        {
            if (batch.Mesh.Data.Kind == kind || kind == MeshKind.Solid && batch.Mesh.Data.Kind == MeshKind.Shade)
                batch.Mesh.Draw(buffer, batch.First, batch.Instances.Count);
        }
    }

    public void Dispose() => stream.Dispose();

    /// <summary>From 0 to 1: what is too small for its distance thins out, as the camera may move.</summary>
    private static float Presence(float radius, float away, float blurredFrom)
    {
        const float soft = 0.2f;

        // At twice the distance the blur is whole.
        var least = Smallest * away * Math.Clamp(away / blurredFrom - 1, 0, 1);
        return radius >= least ? 1 : Math.Clamp((radius / least - 1) / soft + 1, 0, 1);
    }

    private void Add(MeshData mesh, in Instance instance, ModelView view)
    {
        if (!batches.TryGetValue(mesh, out var batch))
            batches[mesh] = batch = new Batch();

        if (batch.Instances.Count == 0)
        {
            batch.Mesh = meshes.Get(mesh);
            used.Add(batch);
        }

        batch.Instances.Add(instance);
        Triangles += mesh.TriangleCount;
        if (mesh.Kind == MeshKind.Skinned)
            figures.Add((batch, view));
    }

    private void Write()
    {
        instances.Clear();
        foreach (var batch in used)
        {
            batch.First = batch.Next = instances.Count;
            instances.AddRange(batch.Instances);
        }

        buffer = stream.Write(CollectionsMarshal.AsSpan(instances));
    }

    private void DrawFigures(ShaderProgram program)
    {
        Span<Vector4> rows = stackalloc Vector4[Skeleton.MostBones * 3];
        foreach (var batch in used)
            batch.Next = batch.First;

        foreach (var (batch, view) in figures)
        {
            var palette = view.Palette;
            for (var i = 0; i < palette.Length; i++)
            {
                ref readonly var bone = ref palette[i];
                rows[i * 3] = new(bone.M11, bone.M21, bone.M31, bone.M41);
                rows[i * 3 + 1] = new(bone.M12, bone.M22, bone.M32, bone.M42);
                rows[i * 3 + 2] = new(bone.M13, bone.M23, bone.M33, bone.M43);
            }

            program.Set("bones", rows[..(palette.Length * 3)]);
            batch.Mesh.Draw(buffer, batch.Next++, 1);
        }
    }

    private sealed class Batch
    {
        public GpuMesh Mesh { get; set; } = null!;

        public List<Instance> Instances { get; } = [];

        public int First { get; set; }

        public int Next { get; set; }
    }
}
