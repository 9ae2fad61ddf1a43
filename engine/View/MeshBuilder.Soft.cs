namespace Borvane.Engine;

/// <summary>Soft and natural shapes: cushions, leaves, rocks.</summary>
public sealed partial class MeshBuilder
{
    private static readonly (Vector3[] Points, int[] Faces)[] Balls = [Ball(0), Ball(1), Ball(2), Ball(3)];

    /// <summary>
    /// A box with round edges, for bodies and cushions. More steps make it rounder, which can only be seen close up.
    /// </summary>
    public void Cushion(Vector3 center, Vector3 size, float radius, int steps = 1)
    {
        var half = size / 2;
        var inner = Vector3.Max(half - new Vector3(radius), Vector3.Zero);
        var lines = steps * 2 + 2;
        for (var axis = 0; axis < 3; axis++)
        {
            var across = (axis + 1) % 3;
            var along = (axis + 2) % 3;
            for (var side = -1; side <= 1; side += 2)
            {
                var first = vertices.Count;
                for (var i = 0; i < lines * lines; i++)
                {
                    // Half of each rounding belongs to this face: its lines run up to 45 degrees.
                    var direction = Vector3.Zero;
                    var core = Vector3.Zero;
                    direction[axis] = side;
                    core[axis] = side * inner[axis];
                    (direction[across], core[across]) = Line(i % lines, steps, inner[across]);
                    (direction[along], core[along]) = Line(i / lines, steps, inner[along]);
                    direction = Vector3.Normalize(direction);
                    Vertex(center + core + direction * Vector3.Min(half, new(radius)), direction);
                }

                for (var row = 0; row + 1 < lines; row++)
                {
                    for (var column = 0; column + 1 < lines; column++)
                    {
                        var corner = first + row * lines + column;
                        Quad(corner, corner + 1, corner + lines + 1, corner + lines);
                    }
                }
            }
        }
    }

    /// <summary>
    /// An irregular ball. Facets of 1 shade every face flat, as on rocks; lower values are softer, as on leaves. The same seed
    /// gives the same shape.
    /// </summary>
    public void Blob(Vector3 center, Vector3 radii, float roughness = 0.12f, float facets = 0.5f, int detail = 1, uint seed = 1)
    {
        var (points, faces) = Balls[detail];
        Span<Vector3> pushed = stackalloc Vector3[points.Length];
        for (var i = 0; i < points.Length; i++)
            pushed[i] = points[i] * radii * (1 + roughness * (Noise(seed, (uint)i) * 2 - 1));

        for (var i = 0; i < faces.Length; i += 3)
        {
            var (a, b, c) = (pushed[faces[i]], pushed[faces[i + 1]], pushed[faces[i + 2]]);
            var flat = Vector3.Normalize(Vector3.Cross(b - a, c - a));
            if (Vector3.Dot(flat, a + b + c) < 0)
                flat = -flat;

            int Corner(Vector3 point) => Vertex(center + point, Vector3.Lerp(Vector3.Normalize(point / radii), flat, facets), ColorAt(point.Y / radii.Y));
            Triangle(Corner(a), Corner(b), Corner(c));
        }

        // Undersides are darker.
        Color ColorAt(float height) => Color.Shade(0.92f + 0.14f * height);
    }

    /// <summary>Some blades of grass, now and then with a flower. Meadows have longer ones and more flowers.</summary>
    public void Tuft(Vector3 foot, uint seed, float meadow = 0)
    {
        var color = Color;
        var surface = Surface;
        var height = 0.16f + 0.16f * Noise(seed, 3) + 0.14f * meadow;
        var blade = Color.Lerp(Color.Hex(0x74A03C), Color.Hex(0xA9BE57), Noise(seed, 4) * 0.6f + meadow * 0.5f);
        for (var i = 0u; i < 3; i++)
        {
            var (sin, cos) = MathF.SinCos((i + Noise(seed, 5 + i)) * MathF.Tau / 3);
            var outwards = new Vector3(cos, 0, sin);
            var across = new Vector3(-sin, 0, cos) * 0.035f;
            var from = foot + outwards * 0.05f;
            // The normals point up, so that a blade is lit like the ground below it. Its foot doesn't sway.
            Surface = default;
            var (left, right) = (Vertex(from - across, Vector3.UnitY, blade.Shade(0.72f)), Vertex(from + across, Vector3.UnitY, blade.Shade(0.72f)));
            Surface = new(Sway: 200);
            var tip = Vertex(from + outwards * height * 0.55f + Vector3.UnitY * height, Vector3.UnitY, blade.Shade(1.12f));
            Triangle(left, right, tip);
            // The same triangle facing the other way, so that the blade is visible from both sides.
            indices.AddRange([indices[^3], indices[^1], indices[^2]]);
        }

        if (Noise(seed, 9) < 0.03f + 0.10f * meadow)
        {
            Surface = new(Sway: 200);
            var petals = Noise(seed, 10) switch { < 0.4f => 0xFFF4E0u, < 0.7f => 0xFFD34Du, < 0.85f => 0xF07FA0u, _ => 0x9C86E8u };
            Color = Color.Hex(petals);
            Blob(foot + Vector3.UnitY * (height + 0.05f), new(0.07f, 0.045f, 0.07f), 0, 0, 0, seed);
        }

        Color = color;
        Surface = surface;
    }

    /// <summary>Returns a pseudo-random number from 0 to 1, which is always the same for a seed and a place.</summary>
    public static float Noise(uint seed, uint place)
    {
        var mixed = (seed * 0x9E3779B9u) ^ (place * 0x85EBCA6Bu + 0x27D4EB2Fu);
        mixed = (mixed ^ (mixed >> 15)) * 0x2C1B3C6Du;
        mixed = (mixed ^ (mixed >> 12)) * 0x297A2D39u;
        return ((mixed ^ (mixed >> 15)) & 0xFFFFFF) / (float)0x1000000;
    }

    private static (float Direction, float Core) Line(int line, int steps, float inner)
    {
        var side = line <= steps ? -1 : 1;
        var step = side < 0 ? steps - line : line - steps - 1;
        return (side * MathF.Tan(step * MathF.PI / 4 / steps), side * inner);
    }

    private static (Vector3[] Points, int[] Faces) Ball(int detail)
    {
        var golden = (1 + MathF.Sqrt(5)) / 2;
        List<Vector3> points = [
            new(-1, golden, 0), new(1, golden, 0), new(-1, -golden, 0), new(1, -golden, 0),
            new(0, -1, golden), new(0, 1, golden), new(0, -1, -golden), new(0, 1, -golden),
            new(golden, 0, -1), new(golden, 0, 1), new(-golden, 0, -1), new(-golden, 0, 1)];
        int[] faces = [
            0, 11, 5, 0, 5, 1, 0, 1, 7, 0, 7, 10, 0, 10, 11, 1, 5, 9, 5, 11, 4, 11, 10, 2, 10, 7, 6, 7, 1, 8,
            3, 9, 4, 3, 4, 2, 3, 2, 6, 3, 6, 8, 3, 8, 9, 4, 9, 5, 2, 4, 11, 6, 2, 10, 8, 6, 7, 9, 8, 1];
        for (var level = 0; level < detail; level++)
        {
            var halves = new Dictionary<(int, int), int>();
            int Half(int a, int b)
            {
                var key = a < b ? (a, b) : (b, a);
                if (halves.TryGetValue(key, out var known))
                    return known;

                points.Add((points[a] + points[b]) / 2);
                return halves[key] = points.Count - 1;
            }

            var finer = new List<int>(faces.Length * 4);
            for (var i = 0; i < faces.Length; i += 3)
            {
                var (a, b, c) = (faces[i], faces[i + 1], faces[i + 2]);
                var ab = Half(a, b);
                var bc = Half(b, c);
                var ca = Half(c, a);
                finer.AddRange([a, ab, ca, b, bc, ab, c, ca, bc, ab, bc, ca]);
            }

            faces = [.. finer];
            for (var i = 0; i < points.Count; i++)
                points[i] = Vector3.Normalize(points[i]);
        }

        return ([.. points.Select(Vector3.Normalize)], faces);
    }
}
