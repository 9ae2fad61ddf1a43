namespace Borvane.Engine;

/// <summary>Cuts a map into triangles along the outlines of its obstacles, and finds those that can be walked on.</summary>
internal sealed class NavigationMeshBuilder(ShapeSpace shapes, Bounds area, float radius, float height, int mask)
{
    /// <summary>Centimetres that the triangles extend beyond the map's edge, so that they cover every outline.</summary>
    private const int Margin = 2000;

    private readonly Dictionary<Shape, Spot[]> outlines = [];
    private readonly List<Shape> found = [];

    private Bounds Body => area with
    {
        Min = area.Min with { Y = CapsuleSlide.Threshold },
        Max = area.Max with { Y = height },
    };

    public NavigationMesh Build()
    {
        var (min, max) = (Spot.At(area.Min), Spot.At(area.Max));
        var triangles = new Triangulation(new(min.X - Margin, min.Z - Margin), new(max.X + Margin, max.Z + Margin));
        Draw(triangles, [min, new(max.X, min.Z), max, new(min.X, max.Z)]);
        shapes.CollectScenery(Body, mask, found);
        foreach (var shape in found)
        {
            var outline = Outline(shape.Measure().Footprint());
            outlines.Add(shape, outline);
            Draw(triangles, outline);
        }

        return new NavigationMesh(triangles, KeepLargest(triangles, FindFree(triangles)));
    }

    private static void Draw(Triangulation triangles, Spot[] outline)
    {
        var first = triangles.Add(outline[0]);
        var last = first;
        for (var i = 1; i < outline.Length; i++)
        {
            var next = triangles.Add(outline[i]);
            triangles.Fix(last, next);
            last = next;
        }

        triangles.Fix(last, first);
    }

    /// <summary>The outline of an obstacle, enlarged by the distance that characters keep from it.</summary>
    private Spot[] Outline(in RoundedBox footprint)
    {
        var form = footprint;
        var reach = form.Radius + radius;
        var (x, z) = (form.HalfSize.X + reach, form.HalfSize.Z + reach);
        Spot At(float across, float ahead) => Spot.At(form.Center + form.ToWorld(new(across, 0, ahead)));
        if (form.Radius == 0)
            return [At(x, -z), At(x, z), At(-x, z), At(-x, -z)];

        // Round shapes get eight corners, which is close enough to a circle.
        var cut = reach * (2 - MathF.Sqrt(2));
        return
        [
            At(x, cut - z), At(x, z - cut), At(x - cut, z), At(cut - x, z),
            At(-x, z - cut), At(-x, cut - z), At(cut - x, -z), At(x - cut, -z),
        ];
    }

    private bool[] FindFree(Triangulation triangles)
    {
        var free = new bool[triangles.SideCount / 3];
        var (min, max) = (Spot.At(area.Min), Spot.At(area.Max));
        for (var i = 0; i < free.Length; i++)
        {
            var (a, b, c) = (SpotAt(triangles, i * 3), SpotAt(triangles, i * 3 + 1), SpotAt(triangles, i * 3 + 2));
            // Three times the centre, so that it is a whole number.
            var middle = new Spot(a.X + b.X + c.X, a.Z + b.Z + c.Z);
            free[i] = middle.X > min.X * 3 && middle.X < max.X * 3 && middle.Z > min.Z * 3 && middle.Z < max.Z * 3 && IsFree(middle);
        }

        return free;
    }

    private bool IsFree(Spot tripled)
    {
        var middle = tripled.Position / 3;
        // A corner of an outline is farther from its shape than the sides are.
        var room = new Vector3(radius * 1.5f, 0, radius * 1.5f);
        found.Clear();
        shapes.CollectScenery(new(Body.Min with { X = middle.X, Z = middle.Z } - room, Body.Max with { X = middle.X, Z = middle.Z } + room), mask, found);
        foreach (var shape in found)
        {
            if (outlines.TryGetValue(shape, out var outline) && Holds(outline, tripled))
                return false;
        }

        return true;
    }

    private static bool Holds(Spot[] outline, Spot tripled)
    {
        for (var i = 0; i < outline.Length; i++)
        {
            var (from, to) = (outline[i], outline[(i + 1) % outline.Length]);
            if (Spot.Side(new(from.X * 3, from.Z * 3), new(to.X * 3, to.Z * 3), tripled) < 0)
                return false;
        }

        return true;
    }

    /// <summary>Keeps the largest connected part, because nobody could get to the others.</summary>
    private static bool[] KeepLargest(Triangulation triangles, bool[] free)
    {
        var parts = new int[free.Length];
        var largest = 0;
        var most = 0.0;
        var count = 0;
        var waiting = new Stack<int>();
        for (var first = 0; first < free.Length; first++)
        {
            if (!free[first] || parts[first] != 0)
                continue;

            parts[first] = ++count;
            waiting.Push(first);
            var size = 0.0;
            while (waiting.TryPop(out var triangle))
            {
                size += Spot.Side(SpotAt(triangles, triangle * 3), SpotAt(triangles, triangle * 3 + 1), SpotAt(triangles, triangle * 3 + 2));
                for (var side = triangle * 3; side < triangle * 3 + 3; side++)
                {
                    var next = triangles.TwinOf(side) / 3;
                    if (triangles.TwinOf(side) == Triangulation.None || !free[next] || parts[next] != 0)
                        continue;

                    parts[next] = count;
                    waiting.Push(next);
                }
            }

            if (size > most)
            {
                largest = count;
                most = size;
            }
        }

        return Array.ConvertAll(parts, part => part == largest && part != 0);
    }

    private static Spot SpotAt(Triangulation triangles, int side) => triangles.SpotOf(triangles.BeginOf(side));
}
