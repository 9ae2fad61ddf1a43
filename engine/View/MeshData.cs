using System.Runtime.InteropServices;

namespace Borvane.Engine;

/// <summary>How a vertex is lit and coloured. 255 is full.</summary>
/// <param name="Tint">How much it takes on the view's own colour: for team colours and paint.</param>
/// <param name="Glow">How much it shines by itself.</param>
/// <param name="Sway">How much it moves in the wind.</param>
/// <param name="Gloss">How much it reflects the sun.</param>
public readonly record struct Surface(byte Tint = 0, byte Glow = 0, byte Sway = 0, byte Gloss = 0);

/// <summary>The bones that a vertex follows, four at most. The weights add up to 255.</summary>
public readonly record struct BoneWeights(
    byte Bone0, byte Bone1, byte Bone2, byte Bone3, byte Weight0, byte Weight1, byte Weight2, byte Weight3)
{
    public static BoneWeights Of(int bone) => new((byte)bone, 0, 0, 0, 255, 0, 0, 0);

    /// <summary>Between two bones: 0 follows the first, 1 the second.</summary>
    public static BoneWeights Between(int first, int second, float amount)
    {
        var weight = (byte)MathF.Round(Math.Clamp(amount, 0, 1) * 255);
        return new((byte)first, (byte)second, 0, 0, (byte)(255 - weight), weight, 0, 0);
    }
}

/// <summary>A vertex of a mesh, in the layout that graphics cards read.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct MeshVertex(Vector3 Position, Vector3 Normal, Color Color, Surface Surface, BoneWeights Bones);

/// <summary>How a mesh is drawn.</summary>
public enum MeshKind
{
    /// <summary>Solid things. All objects that share the mesh are drawn in one call.</summary>
    Solid,

    /// <summary>Follows a skeleton.</summary>
    Skinned,

    /// <summary>The ground: red, green and blue say how much earth, stone and meadow a place has.</summary>
    Ground,

    /// <summary>A flat surface with ripples. Its gloss tells how much it reflects.</summary>
    Water,

    /// <summary>
    /// Invisible: casts the shadow of its model in place of the other meshes, which have too many vertices for that.
    /// </summary>
    Shade,
}

/// <summary>
/// A triangle mesh. In each triangle cross(b - a, c - a) points outwards. Its contents must never change, because the window
/// keeps a copy of them.
/// </summary>
public sealed class MeshData
{
    public const int MostVertices = ushort.MaxValue;

    public MeshData(MeshVertex[] vertices, ushort[] indices, MeshKind kind = MeshKind.Solid)
    {
        if (vertices.Length > MostVertices)
            throw new ArgumentException($"A mesh can have {MostVertices} vertices at most, this one has {vertices.Length}: split it.", nameof(vertices));

        Vertices = vertices;
        Indices = indices;
        Kind = kind;
        var (low, high) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var vertex in vertices)
        {
            low = Vector3.Min(low, vertex.Position);
            high = Vector3.Max(high, vertex.Position);
        }

        Center = vertices.Length == 0 ? Vector3.Zero : (low + high) / 2;
        foreach (var vertex in vertices)
            Radius = MathF.Max(Radius, Vector3.Distance(Center, vertex.Position));
    }

    public MeshVertex[] Vertices { get; }

    public ushort[] Indices { get; }

    public MeshKind Kind { get; }

    /// <summary>The middle of the sphere with <see cref="Radius"/> that contains the whole mesh.</summary>
    public Vector3 Center { get; }

    public float Radius { get; }

    public int TriangleCount => Indices.Length / 3;
}
