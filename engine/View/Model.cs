namespace Borvane.Engine;

/// <summary>A named place on a model where other things hang or begin: a hand, a muzzle.</summary>
/// <param name="Bone">The bone that it follows; -1 for none.</param>
/// <param name="Turn">How things lie there while the model is at rest, in degrees.</param>
public readonly record struct Pivot(string Name, int Bone, Vector3 Position, Vector3 Turn = default);

/// <summary>A thing that can be seen, made once and shared by all who show it.</summary>
public sealed class Model(string name, params MeshData[] meshes)
{
    public string Name { get; } = name;

    public MeshData[] Meshes { get; } = Array.FindAll(meshes, mesh => mesh.Kind != MeshKind.Shade);

    /// <summary>What casts its shadow.</summary>
    public MeshData[] Shades { get; } = Array.FindAll(meshes, mesh => mesh.Kind == MeshKind.Shade) is { Length: > 0 } shades ? shades : meshes;

    public Skeleton? Skeleton { get; init; }

    public IReadOnlyList<Pivot> Pivots { get; init; } = [];

    public Pivot FindPivot(string pivot)
    {
        foreach (var known in Pivots)
        {
            if (known.Name == pivot)
                return known;
        }

        throw new ArgumentException($"Model '{Name}' has no pivot '{pivot}'. It has: {string.Join(", ", Pivots.Select(each => each.Name))}.", nameof(pivot));
    }

    public override string ToString() => Name;
}
