namespace Borvane.Engine;

/// <summary>
/// Makes a mesh darker towards its foot, as there is less light near the ground. It is baked into the vertex colours.
/// </summary>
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
/// Builds meshes from shapes with bevelled edges. Set the colour, the surface, the bones and the transform, then add shapes: each
/// keeps what was set when it was added.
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

    /// <summary>Returns the bones that a point in the model's space follows; null for meshes without a skeleton.</summary>
    public Func<Vector3, BoneWeights>? Bones { get; set; }

    /// <summary>Applied to all shapes that are added from now on. It may mirror them.</summary>
    public Matrix4x4 Transform
    {
        get => transform;
        set
        {
            transform = value;
            normalTransform = Matrix4x4.Invert(value, out var inverse) ? Matrix4x4.Transpose(inverse) : value;
        }
    }

    /// <summary>How the mesh is drawn. By default, a mesh with bones is skinned and any other is solid.</summary>
    public MeshKind? Kind { get; set; }

    public int VertexCount => vertices.Count;

    /// <summary>Makes everything that is added from now on follow one bone.</summary>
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

    /// <summary>
    /// Adds a triangle between existing vertices. It faces in the direction of their normals, whatever their order.
    /// </summary>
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

    /// <summary>Adds a flat quad that faces in the direction of cross(b - a, c - a).</summary>
    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d)
    {
        var normal = Vector3.Cross(b - a, c - a);
        if (normal.LengthSquared() > 1e-14f)
            Quad(Vertex(a, normal), Vertex(b, normal), Vertex(c, normal), Vertex(d, normal));
    }

    public MeshData Build()
    {
        if (vertices.Count > MeshData.MostVertices)
            throw new InvalidOperationException($"The mesh has {vertices.Count} vertices, more than {MeshData.MostVertices}: build it in parts.");

        return new([.. vertices], [.. indices], Kind ?? (isSkinned ? MeshKind.Skinned : MeshKind.Solid));
    }
}
