namespace Borvane.Engine;

/// <summary>A soft darkening baked into a mesh from its foot up, as light fades near the ground.</summary>
public readonly record struct Fade(float Low, float High, float Darkest)
{
    public static readonly Fade None = new(0, 0, 1);

    public float At(float height)
    {
        var part = High <= Low ? 1 : Math.Clamp((height - Low) / (High - Low), 0, 1);
        return Darkest + (1 - Darkest) * part * (2 - part);
    }
}

/// <summary>
/// Builds meshes from shapes with broken edges. Set the colour, the surface, the bone and the place, then add shapes;
/// each keeps what was set when it was added.
/// </summary>
public sealed partial class MeshBuilder
{
    private readonly List<MeshVertex> vertices = [];
    private readonly List<ushort> indices = [];
    private Matrix4x4 transform = Matrix4x4.Identity;
    private Matrix4x4 normalTransform = Matrix4x4.Identity;
    private bool isSkinned;

    public Color Color { get; set; } = Color.White;

    public Surface Surface { get; set; }

    public Fade Fade { get; set; } = Fade.None;

    /// <summary>The bones of a place in the model's space; none for meshes without a skeleton.</summary>
    public Func<Vector3, BoneWeights>? Bones { get; set; }

    /// <summary>Where the next shapes stand. A mirroring transform is fine.</summary>
    public Matrix4x4 Transform
    {
        get => transform;
        set
        {
            transform = value;
            normalTransform = Matrix4x4.Invert(value, out var inverse) ? Matrix4x4.Transpose(inverse) : value;
        }
    }

    /// <summary>How the mesh is drawn; without it what follows bones is skinned and all else solid.</summary>
    public MeshKind? Kind { get; set; }

    public int VertexCount => vertices.Count;

    /// <summary>What is added from now on follows one bone.</summary>
    public void Follow(int bone)
    {
        var weights = BoneWeights.Of(bone);
        Bones = _ => weights;
    }

    public int Vertex(Vector3 position, Vector3 normal) => Vertex(position, normal, Color);

    public int Vertex(Vector3 position, Vector3 normal, Color color)
    {
        var placed = Vector3.Transform(position, transform);
        var turned = Vector3.Normalize(Vector3.TransformNormal(normal, normalTransform));
        isSkinned |= Bones is not null;
        vertices.Add(new(placed, turned, color.Shade(Fade.At(placed.Y)), Surface, Bones?.Invoke(placed) ?? default));
        return vertices.Count - 1;
    }

    /// <summary>A triangle of corners that exist. It faces where their normals point, whatever their order.</summary>
    public void Triangle(int a, int b, int c)
    {
        var first = vertices[a];
        var second = vertices[b];
        var third = vertices[c];
        var across = Vector3.Cross(second.Position - first.Position, third.Position - first.Position);
        if (across.LengthSquared() < 1e-14f)
            return;

        if (Vector3.Dot(across, first.Normal + second.Normal + third.Normal) < 0)
            (b, c) = (c, b);

        indices.Add((ushort)a);
        indices.Add((ushort)b);
        indices.Add((ushort)c);
    }

    public void Quad(int a, int b, int c, int d)
    {
        Triangle(a, b, c);
        Triangle(a, c, d);
    }

    /// <summary>A flat side that faces where cross(b - a, c - a) points.</summary>
    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d)
    {
        var normal = Vector3.Cross(b - a, c - a);
        if (normal.LengthSquared() > 1e-14f)
            Quad(Vertex(a, normal), Vertex(b, normal), Vertex(c, normal), Vertex(d, normal));
    }

    public MeshData Build()
    {
        if (vertices.Count > MeshData.MostVertices)
            throw new InvalidOperationException($"The mesh has {vertices.Count} corners, more than {MeshData.MostVertices}: build it in parts.");

        return new([.. vertices], [.. indices], Kind ?? (isSkinned ? MeshKind.Skinned : MeshKind.Solid));
    }
}
