namespace Borvane.Engine;

/// <summary>Hard shapes: boxes, turned and extruded shapes, roofs.</summary>
public sealed partial class MeshBuilder
{
    /// <summary>A box with flat faces and bevelled edges, which catch the light.</summary>
    public void Box(Vector3 center, Vector3 size, float bevel = 0.03f)
    {
        var half = size / 2;
        bevel = MathF.Min(bevel, MathF.Min(half.X, MathF.Min(half.Y, half.Z)) * 0.98f);
        Span<int> corners = stackalloc int[24];
        for (var axis = 0; axis < 3; axis++)
        {
            for (var side = 0; side < 8; side++)
            {
                var signs = new Vector3((side & 1) == 0 ? -1 : 1, (side & 2) == 0 ? -1 : 1, (side & 4) == 0 ? -1 : 1);
                var normal = Vector3.Zero;
                normal[axis] = signs[axis];
                var inset = new Vector3(bevel);
                inset[axis] = 0;
                corners[axis * 8 + side] = Vertex(center + signs * (half - inset), normal);
            }
        }

        for (var axis = 0; axis < 3; axis++)
        {
            var bit = 1 << axis;
            var next = 1 << (axis + 1) % 3;
            var last = 1 << (axis + 2) % 3;
            var own = corners.Slice(axis * 8, 8);
            for (var side = 0; side <= bit; side += bit)
                Quad(own[side], own[side | next], own[side | next | last], own[side | last]);

            // The bevels along this axis join the faces of the two others.
            var one = corners.Slice((axis + 1) % 3 * 8, 8);
            var other = corners.Slice((axis + 2) % 3 * 8, 8);
            for (var side = 0; side < 8 && bevel > 0; side++)
            {
                if ((side & bit) == 0)
                    Quad(one[side], one[side | bit], other[side | bit], other[side]);
            }
        }

        for (var side = 0; side < 8 && bevel > 0; side++)
            Triangle(corners[side], corners[8 + side], corners[16 + side]);
    }

    /// <summary>An upright cylinder, or a cone when its top is narrower.</summary>
    public void Cylinder(Vector3 foot, float height, float radius, float? topRadius = null, int sides = 12, float bevel = 0.03f)
    {
        var top = topRadius ?? radius;
        bevel = MathF.Min(bevel, MathF.Min(height, MathF.Max(radius, top)) * 0.45f);
        var topBevel = MathF.Min(bevel, top * 0.9f);
        Turned(foot, [
            new(0, 0), new(MathF.Max(0, radius - bevel), 0), new(radius, bevel),
            new(top, height - topBevel), new(MathF.Max(0, top - topBevel), height), new(0, height)], sides);
    }

    public void Cone(Vector3 foot, float height, float radius, int sides = 10, float bevel = 0.05f) =>
        Turned(foot, [new(0, 0), new(radius - bevel, 0), new(radius, bevel), new(0, height)], sides);

    /// <summary>
    /// A shape turned about the vertical axis, as on a lathe. The outline gives radius and height, from the bottom up along the
    /// outside.
    /// </summary>
    public void Turned(Vector3 foot, ReadOnlySpan<Vector2> outline, int sides = 12)
    {
        for (var i = 0; i + 1 < outline.Length; i++)
        {
            var (low, high) = (outline[i], outline[i + 1]);
            if (Vector2.DistanceSquared(low, high) < 1e-10f)
                continue;

            var normal = Across(low, high);
            var lowNormal = i > 0 ? Soften(normal, Across(outline[i - 1], low)) : normal;
            var highNormal = i + 2 < outline.Length ? Soften(normal, Across(high, outline[i + 2])) : normal;
            var first = Ring(0, foot, low, lowNormal, high, highNormal, sides);
            var before = first;
            for (var side = 1; side <= sides; side++)
            {
                var next = side == sides ? first : Ring(side, foot, low, lowNormal, high, highNormal, sides);
                Quad(before, next, next + 1, before + 1);
                before = next;
            }
        }
    }

    /// <summary>A rod between two points, with round ends.</summary>
    /// <param name="isSmooth">Rounder ends, for what is seen close up.</param>
    public void Rod(Vector3 from, Vector3 to, float radius, float? endRadius = null, int sides = 8, bool isSmooth = false)
    {
        var outer = transform;
        var end = endRadius ?? radius;
        var length = Vector3.Distance(from, to);
        Transform = Turn(Vector3.UnitY, Vector3.Normalize(to - from)) * Matrix4x4.CreateTranslation(from) * outer;
        Turned(Vector3.Zero, isSmooth
            ? [
                new(0, -radius), new(radius * 0.5f, -radius * 0.87f), new(radius * 0.87f, -radius * 0.5f), new(radius, 0),
                new(end, length), new(end * 0.87f, length + end * 0.5f), new(end * 0.5f, length + end * 0.87f), new(0, length + end)]
            : [
                new(0, -radius), new(radius * 0.7f, -radius * 0.7f), new(radius, 0),
                new(end, length), new(end * 0.7f, length + end * 0.7f), new(0, length + end)], sides);
        Transform = outer;
    }

    /// <summary>A convex outline on the ground (x and z), extruded upwards, with a bevelled upper edge.</summary>
    public void Extruded(ReadOnlySpan<Vector2> outline, float foot, float height, float bevel = 0.03f)
    {
        var center = Vector2.Zero;
        foreach (var point in outline)
            center += point / outline.Length;

        var top = foot + height;
        var middle = Vertex(new(center.X, top, center.Y), Vector3.UnitY);
        for (var i = 0; i < outline.Length; i++)
        {
            var (a, b) = (outline[i], outline[(i + 1) % outline.Length]);
            var across = new Vector2(b.Y - a.Y, a.X - b.X);
            across = Vector2.Normalize(Vector2.Dot(across, a - center) < 0 ? -across : across);
            var normal = new Vector3(across.X, 0, across.Y);
            Vector2 Inset(Vector2 point) => point - Vector2.Normalize(point - center) * bevel;
            var innerA = Inset(a);
            var innerB = Inset(b);
            var lowA = Vertex(new(a.X, foot, a.Y), normal);
            var lowB = Vertex(new(b.X, foot, b.Y), normal);
            var highA = Vertex(new(a.X, top - bevel, a.Y), normal);
            var highB = Vertex(new(b.X, top - bevel, b.Y), normal);
            var edgeA = Vertex(new(innerA.X, top, innerA.Y), Vector3.UnitY);
            var edgeB = Vertex(new(innerB.X, top, innerB.Y), Vector3.UnitY);
            Quad(lowA, lowB, highB, highA);
            Quad(highA, highB, edgeB, edgeA);
            Triangle(middle, edgeA, edgeB);
        }
    }

    /// <summary>A gable roof of tiles, with its ridge along x. The size includes the eaves.</summary>
    public void Roof(Vector3 eaves, Vector2 size, float height, float tile = 0.52f)
    {
        var outer = transform;
        var color = Color;
        var length = MathF.Sqrt(height * height + size.Y * size.Y / 4);
        var rows = (int)MathF.Round(length / tile / 1.15f);
        var columns = (int)MathF.Round(size.X / tile);
        foreach (var side in (ReadOnlySpan<int>)[1, -1])
        {
            // From here on x runs along the eaves, z up the slope and y away from it.
            var slope = new Vector3(0, height, -side * size.Y / 2) / length;
            var away = new Vector3(0, size.Y / 2, side * height) / length;
            var turn = new Matrix4x4(1, 0, 0, 0, 0, away.Y, away.Z, 0, 0, slope.Y, slope.Z, 0, 0, 0, 0, 1);
            Transform = turn * Matrix4x4.CreateTranslation(eaves + new Vector3(0, 0, side * size.Y / 2)) * outer;
            Color = color.Shade(0.62f);
            Box(new(0, -0.05f, length / 2), new(size.X - 0.06f, 0.1f, length), 0.01f);
            for (var row = 0; row < rows; row++)
                TileRow(row, columns, size.X, length / rows, color, (uint)(side + 2));

            Color = Color.Hex(0x6F4A31);
            Box(new(-size.X / 2, 0, length / 2), new(0.12f, 0.26f, length + 0.05f), 0.03f);
            Box(new(size.X / 2, 0, length / 2), new(0.12f, 0.26f, length + 0.05f), 0.03f);
        }

        Transform = outer;
        var top = eaves + new Vector3(0, height + 0.05f, 0);
        for (var i = 0; i < columns / 2; i++)
        {
            Color = color.Shade(0.80f + 0.14f * Noise(9, (uint)i));
            var width = size.X / (columns / 2);
            Box(top + new Vector3(-size.X / 2 + (i + 0.5f) * width, 0, 0), new(width * 0.97f, 0.16f, 0.36f), 0.06f);
        }

        Color = color;
    }

    /// <summary>Adds a row of tiles that overlap the row below. Each is bent a little and has a tone of its own.</summary>
    private void TileRow(int row, int columns, float width, float length, Color color, uint seed)
    {
        const float lift = 0.085f, bend = 0.05f;
        var half = width / 2;
        var tile = width / columns;
        var (low, high) = (row * length - 0.04f, (row + 1) * length + 0.03f);
        for (var column = 0; column <= columns; column++)
        {
            var from = MathF.Max(-half, -half + (column - row % 2 * 0.5f) * tile) + 0.012f;
            var to = MathF.Min(half, -half + (column + 1 - row % 2 * 0.5f) * tile) - 0.012f;
            if (to - from < 0.05f)
                continue;

            Color = color.Shade(0.86f + 0.24f * Noise(seed, (uint)(row * 100 + column)));
            var middle = (from + to) / 2;
            Vector3 lowLeft = new(from, lift, low), lowTop = new(middle, lift + bend, low), lowRight = new(to, lift, low);
            Vector3 highLeft = new(from, 0, high), highTop = new(middle, bend, high), highRight = new(to, 0, high);
            Vector3 left = new(-0.35f, 1, 0), right = new(0.35f, 1, 0), front = new(0, 0.2f, -1);
            Quad(Vertex(lowLeft, left), Vertex(lowTop, Vector3.UnitY), Vertex(highTop, Vector3.UnitY), Vertex(highLeft, left));
            Quad(Vertex(lowTop, Vector3.UnitY), Vertex(lowRight, right), Vertex(highRight, right), Vertex(highTop, Vector3.UnitY));
            Color = Color.Shade(0.8f);
            var footLeft = Vertex(new(from, 0, low), front);
            var footRight = Vertex(new(to, 0, low), front);
            Quad(footLeft, footRight, Vertex(lowRight, front), Vertex(lowLeft, front));
            Triangle(Vertex(lowLeft, front), Vertex(lowTop, front), Vertex(lowRight, front));
        }
    }

    private static Vector2 Across(Vector2 low, Vector2 high) => Vector2.Normalize(new(high.Y - low.Y, low.X - high.X));

    /// <summary>Smooths the normal where two faces meet at a blunt angle. Sharper edges stay.</summary>
    private static Vector2 Soften(Vector2 own, Vector2 neighbour) =>
        Vector2.Dot(own, neighbour) > 0.6f ? Vector2.Normalize(own + neighbour) : own;

    private static Matrix4x4 Turn(Vector3 from, Vector3 to)
    {
        var dot = Vector3.Dot(from, to);
        if (dot < -0.9999f)
            return Matrix4x4.CreateRotationX(MathF.PI);

        return Matrix4x4.CreateFromQuaternion(Quaternion.Normalize(new(Vector3.Cross(from, to), 1 + dot)));
    }

    private int Ring(int side, Vector3 foot, Vector2 low, Vector2 lowNormal, Vector2 high, Vector2 highNormal, int sides)
    {
        var (sin, cos) = MathF.SinCos(side * MathF.Tau / sides);
        var first = Vertex(foot + new Vector3(cos * low.X, low.Y, sin * low.X), new(cos * lowNormal.X, lowNormal.Y, sin * lowNormal.X));
        Vertex(foot + new Vector3(cos * high.X, high.Y, sin * high.X), new(cos * highNormal.X, highNormal.Y, sin * highNormal.X));
        return first;
    }
}
