namespace Borvane.Engine;

/// <summary>A kind of ground. Everything else is grass.</summary>
public enum GroundKind
{
    Earth,
    Stone,
    Meadow,
}

/// <summary>
/// Lays out flat ground at height 0: grass with paths, squares and meadows. The shader makes their edges irregular.
/// </summary>
public sealed class GroundBuilder(float size)
{
    private const float Cell = 1;
    private const float Piece = 20;
    private const float Rim = 1.6f;
    private const float GrassSquare = 12;
    private const float TuftsToMetre = 2.4f;

    private readonly List<Part> parts = [];

    /// <summary>Adds a path through points (x and z), with round bends.</summary>
    public GroundBuilder Path(GroundKind kind, float width, params Vector2[] points)
    {
        for (var i = 0; i + 1 < points.Length; i++)
        {
            var (from, to) = (points[i], points[i + 1]);
            Add(kind, (from + to) / 2, (Vector2.Distance(from, to) + width) / 2, place => DistanceToLine(place, from, to) - width / 2);
        }

        return this;
    }

    public GroundBuilder Disc(GroundKind kind, Vector2 center, float radius)
    {
        Add(kind, center, radius, place => Vector2.Distance(place, center) - radius);
        return this;
    }

    /// <summary>Adds a rectangle, turned clockwise by degrees.</summary>
    public GroundBuilder Square(GroundKind kind, Vector2 center, Vector2 extent, float yaw = 0)
    {
        var turn = Matrix3x2.CreateRotation(float.DegreesToRadians(yaw));
        Add(kind, center, extent.Length() / 2, place =>
        {
            var beyond = Vector2.Abs(Vector2.Transform(place - center, turn)) - extent / 2;
            return Vector2.Max(beyond, Vector2.Zero).Length() + MathF.Min(MathF.Max(beyond.X, beyond.Y), 0);
        });
        return this;
    }

    /// <summary>Returns how much of a kind of ground a place has, from 0 to 1. On the edge of a patch it is a half.</summary>
    public float WeightAt(GroundKind kind, Vector2 place)
    {
        var weight = 0f;
        foreach (var part in parts)
        {
            if (part.Kind == kind && Vector2.DistanceSquared(part.Center, place) < part.Reach * part.Reach)
                weight = MathF.Max(weight, 0.5f - part.Distance(place) / Rim / 2);
        }

        return Math.Clamp(weight, 0, 1);
    }

    /// <summary>Builds the ground in square pieces, so that only the visible ones have to be drawn.</summary>
    public MeshData[] Build()
    {
        var count = (int)MathF.Ceiling(size / Piece);
        var pieces = new MeshData[count * count];
        Parallel.For(0, pieces.Length, i => pieces[i] = Build(new Vector2(i % count, i / count) * Piece - new Vector2(size / 2)));
        return pieces;
    }

    /// <summary>The middles of all squares that grass can grow on.</summary>
    public IEnumerable<Vector3> GrassSquares()
    {
        var count = (int)MathF.Ceiling(size / GrassSquare);
        for (var i = 0; i < count * count; i++)
            yield return new Vector3(i % count + 0.5f, 0, i / count + 0.5f) * GrassSquare - new Vector3(size / 2, 0, size / 2);
    }

    /// <summary>Builds the tufts and flowers on one square of grass, relative to the middle of the square.</summary>
    public MeshData BuildGrass(Vector3 square)
    {
        const int tufts = (int)(GrassSquare * GrassSquare * TuftsToMetre);
        var builder = new MeshBuilder();
        var middle = new Vector2(square.X, square.Z);
        var first = (uint)((int)square.X * 7919 + (int)square.Z * 104729);
        for (var seed = first; seed != first + tufts; seed++)
        {
            var off = new Vector2(MeshBuilder.Noise(seed, 1) - 0.5f, MeshBuilder.Noise(seed, 2) - 0.5f) * GrassSquare;
            if (IsGrass(middle + off))
                builder.Tuft(new(off.X, 0, off.Y), seed, WeightAt(GroundKind.Meadow, middle + off));
        }

        return builder.Build();
    }

    private MeshData Build(Vector2 corner)
    {
        const int cells = (int)(Piece / Cell), lines = cells + 1;
        var vertices = new MeshVertex[lines * lines];
        for (var i = 0; i < vertices.Length; i++)
        {
            var place = Vector2.Min(corner + new Vector2(i % lines, i / lines) * Cell, new(size / 2));
            var color = new Color(Weight(GroundKind.Earth, place), Weight(GroundKind.Stone, place), Weight(GroundKind.Meadow, place));
            vertices[i] = new(new(place.X, 0, place.Y), Vector3.UnitY, color, default, default);
        }

        var indices = new ushort[cells * cells * 6];
        for (var i = 0; i < cells * cells; i++)
        {
            var first = i / cells * lines + i % cells;
            ReadOnlySpan<int> around = [first, first + lines, first + lines + 1, first, first + lines + 1, first + 1];
            for (var j = 0; j < around.Length; j++)
                indices[i * 6 + j] = (ushort)around[j];
        }

        return new(vertices, indices, MeshKind.Ground);
    }

    private static float DistanceToLine(Vector2 place, Vector2 from, Vector2 to)
    {
        var along = to - from;
        var part = Math.Clamp(Vector2.Dot(place - from, along) / MathF.Max(along.LengthSquared(), 1e-6f), 0, 1);
        return Vector2.Distance(place, from + along * part);
    }

    private void Add(GroundKind kind, Vector2 center, float radius, Func<Vector2, float> distance) =>
        parts.Add(new(kind, center, radius + Rim, distance));

    private byte Weight(GroundKind kind, Vector2 place) => (byte)MathF.Round(WeightAt(kind, place) * 255);

    private bool IsGrass(Vector2 place) =>
        MathF.Abs(place.X) < size / 2 && MathF.Abs(place.Y) < size / 2
        && WeightAt(GroundKind.Earth, place) < 0.3f && WeightAt(GroundKind.Stone, place) < 0.25f;

    /// <summary>A patch of one kind of ground. It has no effect beyond its reach.</summary>
    private readonly record struct Part(GroundKind Kind, Vector2 Center, float Reach, Func<Vector2, float> Distance);
}
