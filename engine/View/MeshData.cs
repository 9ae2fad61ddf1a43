using System.Runtime.InteropServices;

namespace Borvane.Engine;

/// <summary>How a place on a mesh takes the light and the colour of who wears it. 255 is full.</summary>
/// <param name="Tint">How much of the view's own colour shows: team colours, paint.</param>
/// <param name="Glow">Shines by itself.</param>
/// <param name="Sway">Moves in the wind.</param>
/// <param name="Gloss">Mirrors the sun.</param>
public readonly record struct Surface(byte Tint = 0, byte Glow = 0, byte Sway = 0, byte Gloss = 0);

/// <summary>The bones that a place on a mesh follows, four at most. The weights add up to 255.</summary>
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

/// <summary>One corner of a mesh, laid out as graphics cards read it.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct MeshVertex(Vector3 Position, Vector3 Normal, Color Color, Surface Surface, BoneWeights Bones);

/// <summary>What a mesh shows: how its ground and its skin are drawn.</summary>
public enum MeshKind
{
    /// <summary>Solid things. The same mesh is drawn for all that share it at once.</summary>
    Solid,

    /// <summary>Follows a skeleton.</summary>
    Skinned,

    /// <summary>The ground: red, green and blue say how much earth, stone and meadow a place has.</summary>
    Ground,

    /// <summary>A flat surface with ripples; its gloss says how much it mirrors.</summary>
    Water,

    /// <summary>Never seen: it casts the shadow of its model in place of the other meshes, which have too many corners for that.</summary>
    Shade,
}

/// <summary>
/// Triangles. Their corners run so that cross(b - a, c - a) points outwards. Never changed once it is made:
/// the window keeps its copy.
/// </summary>
public sealed class MeshData
{
    public const int MostVertices = ushort.MaxValue;

    public MeshData(MeshVertex[] vertices, ushort[] indices, MeshKind kind = MeshKind.Solid)
    {
        if (vertices.Length > MostVertices)
            throw new ArgumentException($"A mesh holds {MostVertices} corners at most, this one has {vertices.Length}: split it.", nameof(vertices));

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

    /// <summary>With <see cref="Radius"/> the sphere that holds all of it.</summary>
    public Vector3 Center { get; }

    public float Radius { get; }

    public int TriangleCount => Indices.Length / 3;
}
