namespace Borvane.Engine;

/// <summary>A named point of a model to which other things are attached, like a hand or a muzzle.</summary>
/// <param name="Bone">The bone that it follows; -1 for none.</param>
/// <param name="Turn">The rotation of attached things in the model's rest pose, in degrees.</param>
public readonly record struct Pivot(string Name, int Bone, Vector3 Position, Vector3 Turn = default);

/// <summary>The look of a thing: its meshes and its skeleton. Created once and shared by all views that show it.</summary>
public sealed class Model(string name, params MeshData[] meshes)
{
    public string Name { get; } = name;

    public MeshData[] Meshes { get; } = Array.FindAll(meshes, mesh => mesh.Kind != MeshKind.Shade);

    /// <summary>The meshes that cast its shadow.</summary>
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
