using System.Runtime.InteropServices;
using Borvane.Desktop.Graphics;
using Borvane.Engine;

namespace Borvane.Desktop.Drawing;

/// <summary>The models that one camera sees in this frame, grouped by mesh so that equal ones are drawn in one call.</summary>
internal sealed class DrawList(GpuCache<MeshData, GpuMesh> meshes, Sights? sights = null) : IDisposable
{
    /// <summary>The smallest radius at which a blurred model is drawn, for each metre of its distance.</summary>
    private const float Smallest = 0.05f;

    private readonly Dictionary<MeshData, Batch> batches = [];
    private readonly List<Batch> used = [];
    private readonly List<(Batch Batch, ModelView View)> figures = [];
    private readonly List<Instance> instances = [];
    private readonly StreamBuffer<Instance> stream = new(1024);
    private uint buffer;

    /// <summary>The number of triangles that the last call of <see cref="Gather"/> found.</summary>
    public int Triangles { get; private set; }

    public int Draws => used.Count + figures.Count;

    /// <param name="blurred">
    /// The camera's position, and the distance in metres at which the blur begins. Small models beyond it are left out.
    /// </param>
    public void Gather(List<ModelView> views, in Frustum frustum, int layers, bool details, bool shadows, (Vector3 Eye, float From)? blurred = null)
    {
        foreach (var batch in used)
            batch.Instances.Clear();

        // Releases meshes that are no longer used.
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
                // An animated figure may reach beyond its bounds at rest.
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

    /// <summary>
    /// Returns the opacity of a model: small ones fade out with their distance, so that they don't pop in when the camera moves.
    /// </summary>
    private static float Presence(float radius, float away, float blurredFrom)
    {
        const float soft = 0.2f;

        // The blur reaches its full strength at twice the distance.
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
