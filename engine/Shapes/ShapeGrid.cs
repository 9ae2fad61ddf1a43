namespace Borvane.Engine;

/// <summary>Sorts shapes by their place on the ground, so that a query tests only those near it.</summary>
internal sealed class ShapeGrid
{
    private readonly GroundCells cells = new();
    private readonly Stack<int> free = new();
    private Sight[] sights = new Sight[64];
    private RoundedBox[] forms = new RoundedBox[64];
    private Shape?[] shapes = new Shape?[64];
    private GroundCells.Place[] places = new GroundCells.Place[64];
    private int[] found = new int[64];
    private int count;
    private int query;

    public int Add(Shape shape)
    {
        if (!free.TryPop(out var slot))
            slot = count++;

        if (slot == shapes.Length)
        {
            Array.Resize(ref sights, slot * 2);
            Array.Resize(ref forms, slot * 2);
            Array.Resize(ref shapes, slot * 2);
            Array.Resize(ref places, slot * 2);
        }

        shapes[slot] = shape;
        places[slot] = Look(slot);
        cells.Enter(slot, places[slot]);
        return slot;
    }

    public void Remove(int slot)
    {
        cells.Leave(slot, places[slot]);
        shapes[slot] = null;
        free.Push(slot);
    }

    /// <summary>Updates the entry of a shape that has moved or changed.</summary>
    public void Refresh(int slot)
    {
        var place = Look(slot);
        if (place == places[slot])
            return;

        cells.Leave(slot, places[slot]);
        places[slot] = place;
        cells.Enter(slot, places[slot]);
    }

    public ref readonly RoundedBox FormOf(int slot) => ref forms[slot];

    public Shape ShapeAt(int slot) => shapes[slot]!;

    /// <summary>
    /// Returns the first shape that a moving sphere hits. A ray is a sphere without radius, and ignores shapes that contain its
    /// origin.
    /// </summary>
    public Shape? Cast(Vector3 origin, Vector3 direction, float radius, ref float length, int mask, ReadOnlySpan<SceneObject> ignored)
    {
        query++;
        Shape? first = null;
        var flight = new Flight(origin, direction, radius, mask, ignored);
        TestAll(GroundCells.Wide, flight, ref length, ref first);

        // Goes column by column along the longer axis, so that it can stop at the first column behind a hit.
        var isAlongX = MathF.Abs(direction.X) >= MathF.Abs(direction.Z);
        var (start, slope) = isAlongX ? (origin.X, direction.X) : (origin.Z, direction.Z);
        var (sideStart, sideSlope) = isAlongX ? (origin.Z, direction.Z) : (origin.X, direction.X);
        var step = slope < 0 ? -1 : 1;
        var speed = MathF.Max(MathF.Abs(slope), 1e-9f);
        var last = GroundCells.Column(start + slope * length + step * radius);
        for (var column = GroundCells.Column(start - step * radius); ; column += step)
        {
            var near = ((step > 0 ? column : column + 1) * GroundCells.Size - start) * step;
            var entry = MathF.Max(0, (near - radius) / speed);
            if (!(entry <= length))
                break;

            var exit = MathF.Min(length, (near + GroundCells.Size + radius) / speed);
            var one = sideStart + sideSlope * entry;
            var other = sideStart + sideSlope * exit;
            var to = GroundCells.Column(MathF.Max(one, other) + radius);
            for (var side = GroundCells.Column(MathF.Min(one, other) - radius); side <= to; side++)
                TestAll(isAlongX ? GroundCells.CellAt(column, side) : GroundCells.CellAt(side, column), flight, ref length, ref first);

            if (column == last)
                break;
        }

        return first;
    }

    /// <summary>Adds all shapes that reach into a sphere to a list.</summary>
    public void Overlap(Vector3 center, float radius, int mask, List<Shape> into, ReadOnlySpan<SceneObject> ignored)
    {
        query++;
        Overlap(GroundCells.Wide, center, radius, mask, into, ignored);
        var place = GroundCells.PlaceOf(Bounds.Around(center, new(radius))).Once();
        for (var z = place.FromZ; z <= place.ToZ; z++)
        {
            for (var x = place.FromX; x <= place.ToX; x++)
                Overlap(GroundCells.CellAt(x, z), center, radius, mask, into, ignored);
        }
    }

    /// <summary>Returns the slots of all shapes whose bounds intersect these. The result is valid until the next call.</summary>
    public ReadOnlySpan<int> Collect(Bounds bounds, int mask)
    {
        query++;
        var total = 0;
        Collect(GroundCells.Wide, bounds, mask, ref total);
        var place = GroundCells.PlaceOf(bounds).Once();
        for (var z = place.FromZ; z <= place.ToZ; z++)
        {
            for (var x = place.FromX; x <= place.ToX; x++)
                Collect(GroundCells.CellAt(x, z), bounds, mask, ref total);
        }

        return found.AsSpan(0, total);
    }

    private GroundCells.Place Look(int slot)
    {
        var shape = ShapeAt(slot);
        forms[slot] = shape.Measure();
        var bounds = forms[slot].Bounds;
        sights[slot] = new Sight { Min = bounds.Min, Max = bounds.Max, LayerBit = 1 << shape.Layer };
        return GroundCells.PlaceOf(bounds);
    }

    private void TestAll(int cell, in Flight flight, ref float length, ref Shape? first)
    {
        foreach (var slot in cells.In(cell))
        {
            ref var sight = ref sights[slot];
            if (sight.Query == query || (sight.LayerBit & flight.Mask) == 0)
                continue;

            sight.Query = query;
            if (!flight.ComesNear(sight, length))
                continue;

            var distance = forms[slot].Cast(flight.Origin, flight.Direction, flight.Radius, length);
            if (!(distance <= length) || (distance == 0 && flight.Radius == 0))
                continue;

            if (flight.Ignored.Length > 0 && BelongsToAny(ShapeAt(slot).Object, flight.Ignored))
                continue;

            length = distance;
            first = ShapeAt(slot);
        }
    }

    private void Overlap(int cell, Vector3 center, float radius, int mask, List<Shape> into, ReadOnlySpan<SceneObject> ignored)
    {
        foreach (var slot in cells.In(cell))
        {
            ref var sight = ref sights[slot];
            if (sight.Query == query || (sight.LayerBit & mask) == 0)
                continue;

            sight.Query = query;
            if (Vector3.DistanceSquared(center, Vector3.ClampNative(center, sight.Min, sight.Max)) > radius * radius)
                continue;

            if (forms[slot].Touches(center, radius) && (ignored.Length == 0 || !BelongsToAny(ShapeAt(slot).Object, ignored)))
                into.Add(ShapeAt(slot));
        }
    }

    private void Collect(int cell, Bounds bounds, int mask, ref int total)
    {
        foreach (var slot in cells.In(cell))
        {
            ref var sight = ref sights[slot];
            if (sight.Query == query || (sight.LayerBit & mask) == 0)
                continue;

            sight.Query = query;
            if (!new Bounds(sight.Min, sight.Max).Intersects(bounds))
                continue;

            if (total == found.Length)
                Array.Resize(ref found, total * 2);

            found[total++] = slot;
        }
    }

    internal static bool BelongsToAny(SceneObject? place, ReadOnlySpan<SceneObject> owners)
    {
        for (; place is not null; place = place.Parent)
        {
            foreach (var owner in owners)
            {
                if (owner == place)
                    return true;
            }
        }

        return false;
    }

    /// <summary>The data by which a query can rule out most shapes.</summary>
    private struct Sight
    {
        public Vector3 Min;
        public int LayerBit;
        public Vector3 Max;

        /// <summary>The last query that tested it, because it may be in several cells.</summary>
        public int Query;
    }

    private readonly ref struct Flight(Vector3 origin, Vector3 direction, float radius, int mask, ReadOnlySpan<SceneObject> ignored)
    {
        public readonly Vector3 Origin = origin;
        public readonly Vector3 Direction = direction;
        public readonly float Radius = radius;
        public readonly int Mask = mask;
        public readonly ReadOnlySpan<SceneObject> Ignored = ignored;
        private readonly Vector3 inverse = Vector3.One / (direction + new Vector3(1e-20f));

        public bool ComesNear(in Sight sight, float length)
        {
            var one = (sight.Min - new Vector3(Radius) - Origin) * inverse;
            var other = (sight.Max + new Vector3(Radius) - Origin) * inverse;
            var entries = Vector3.MinNative(one, other);
            var exits = Vector3.MaxNative(one, other);
            return float.MaxNative(float.MaxNative(entries.X, entries.Y), float.MaxNative(entries.Z, 0))
                <= float.MinNative(float.MinNative(exits.X, exits.Y), float.MinNative(exits.Z, length));
        }
    }
}
