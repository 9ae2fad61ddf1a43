namespace Borvane.Engine;

/// <summary>
/// Shapes by their place on the ground. The grid wraps around, so it has no edge: far apart places share a cell, which
/// costs a test and changes no answer.
/// </summary>
internal sealed class ShapeGrid
{
    private const int Cells = 64;
    private const float CellSize = 3;
    private const int MostCellsEach = 256;

    /// <summary>The list of what stands in too many cells.</summary>
    private const int Wide = Cells * Cells;

    private readonly int[] heads = new int[Wide + 1];
    private readonly Stack<int> free = new();
    private Sight[] sights = new Sight[64];
    private RoundedBox[] forms = new RoundedBox[64];
    private Shape?[] shapes = new Shape?[64];
    private Place[] places = new Place[64];
    private Link[] links = new Link[256];
    private int[] found = new int[64];
    private int count;
    private int linkCount = 1;
    private int freeLink;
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
        Enter(slot);
        return slot;
    }

    public void Remove(int slot)
    {
        Leave(slot);
        shapes[slot] = null;
        free.Push(slot);
    }

    /// <summary>Brings a shape to where it stands now.</summary>
    public void Refresh(int slot)
    {
        var place = Look(slot);
        if (place == places[slot])
            return;

        Leave(slot);
        places[slot] = place;
        Enter(slot);
    }

    public ref readonly RoundedBox FormOf(int slot) => ref forms[slot];

    public Shape ShapeAt(int slot) => shapes[slot]!;

    /// <summary>The first shape that a sphere meets. A ray, a sphere without radius, passes over what holds its origin.</summary>
    public Shape? Cast(Vector3 origin, Vector3 direction, float radius, ref float length, int mask, ReadOnlySpan<SceneObject> ignored)
    {
        query++;
        Shape? first = null;
        var flight = new Flight(origin, direction, radius, mask, ignored);
        TestAll(Wide, flight, ref length, ref first);

        // Column by column along the longer way, so the flight ends at the first column that lies behind a hit.
        var isAlongX = MathF.Abs(direction.X) >= MathF.Abs(direction.Z);
        var (start, slope) = isAlongX ? (origin.X, direction.X) : (origin.Z, direction.Z);
        var (sideStart, sideSlope) = isAlongX ? (origin.Z, direction.Z) : (origin.X, direction.X);
        var step = slope < 0 ? -1 : 1;
        var speed = MathF.Max(MathF.Abs(slope), 1e-9f);
        var last = Column(start + slope * length + step * radius);
        for (var column = Column(start - step * radius); ; column += step)
        {
            var near = ((step > 0 ? column : column + 1) * CellSize - start) * step;
            var entry = MathF.Max(0, (near - radius) / speed);
            if (!(entry <= length))
                break;

            var exit = MathF.Min(length, (near + CellSize + radius) / speed);
            var (one, other) = (sideStart + sideSlope * entry, sideStart + sideSlope * exit);
            var to = Column(MathF.Max(one, other) + radius);
            for (var side = Column(MathF.Min(one, other) - radius); side <= to; side++)
                TestAll(isAlongX ? CellAt(column, side) : CellAt(side, column), flight, ref length, ref first);

            if (column == last)
                break;
        }

        return first;
    }

    /// <summary>Adds all shapes that reach into a sphere to a list.</summary>
    public void Overlap(Vector3 center, float radius, int mask, List<Shape> into, ReadOnlySpan<SceneObject> ignored)
    {
        query++;
        Overlap(Wide, center, radius, mask, into, ignored);
        var (fromX, toX) = (Column(center.X - radius), Column(center.X + radius));
        var (fromZ, toZ) = (Column(center.Z - radius), Column(center.Z + radius));
        for (var z = fromZ; z <= Math.Min(toZ, fromZ + Cells - 1); z++)
        {
            for (var x = fromX; x <= Math.Min(toX, fromX + Cells - 1); x++)
                Overlap(CellAt(x, z), center, radius, mask, into, ignored);
        }
    }

    /// <summary>The slots of all shapes whose bounds meet these, until the next call.</summary>
    public ReadOnlySpan<int> Collect(Bounds bounds, int mask)
    {
        query++;
        var total = 0;
        Collect(Wide, bounds, mask, ref total);
        var place = PlaceOf(bounds);
        for (var z = place.FromZ; z <= Math.Min(place.ToZ, place.FromZ + Cells - 1); z++)
        {
            for (var x = place.FromX; x <= Math.Min(place.ToX, place.FromX + Cells - 1); x++)
                Collect(CellAt(x, z), bounds, mask, ref total);
        }

        return found.AsSpan(0, total);
    }

    private Place Look(int slot)
    {
        var shape = ShapeAt(slot);
        forms[slot] = shape.Measure();
        var bounds = forms[slot].Bounds;
        sights[slot] = new Sight { Min = bounds.Min, Max = bounds.Max, LayerBit = 1 << shape.Layer };
        return PlaceOf(bounds);
    }

    private static int Column(float position) => (int)MathF.Floor(position * (1 / CellSize));

    private static Place PlaceOf(Bounds bounds)
    {
        var farthest = new Vector3(1e6f);
        var (min, max) = (Vector3.Clamp(bounds.Min, -farthest, farthest), Vector3.Clamp(bounds.Max, -farthest, farthest));
        return new(Column(min.X), Column(min.Z), Column(max.X), Column(max.Z));
    }

    private static int CellAt(int x, int z) => (z & (Cells - 1)) * Cells + (x & (Cells - 1));

    private void TestAll(int cell, in Flight flight, ref float length, ref Shape? first)
    {
        for (var link = heads[cell]; link != 0; link = links[link].Next)
        {
            var slot = links[link].Slot;
            ref var sight = ref sights[slot];
            if (sight.Query == query || (sight.LayerBit & flight.Mask) == 0)
                continue;

            sight.Query = query;
            if (!flight.ComesNear(sight, length))
                continue;

            var distance = forms[slot].Cast(flight.Origin, flight.Direction, flight.Radius, length);
            if (distance > length || (distance == 0 && flight.Radius == 0))
                continue;

            if (flight.Ignored.Length > 0 && BelongsToAny(ShapeAt(slot).Object, flight.Ignored))
                continue;

            length = distance;
            first = ShapeAt(slot);
        }
    }

    private void Overlap(int cell, Vector3 center, float radius, int mask, List<Shape> into, ReadOnlySpan<SceneObject> ignored)
    {
        for (var link = heads[cell]; link != 0; link = links[link].Next)
        {
            var slot = links[link].Slot;
            ref var sight = ref sights[slot];
            if (sight.Query == query || (sight.LayerBit & mask) == 0)
                continue;

            sight.Query = query;
            if (Vector3.DistanceSquared(center, Vector3.Clamp(center, sight.Min, sight.Max)) > radius * radius)
                continue;

            if (forms[slot].Touches(center, radius) && (ignored.Length == 0 || !BelongsToAny(ShapeAt(slot).Object, ignored)))
                into.Add(ShapeAt(slot));
        }
    }

    private void Collect(int cell, Bounds bounds, int mask, ref int total)
    {
        for (var link = heads[cell]; link != 0; link = links[link].Next)
        {
            var slot = links[link].Slot;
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

    private void Enter(int slot)
    {
        var place = places[slot];
        if (place.IsWide)
        {
            Enter(slot, Wide);
            return;
        }

        for (var z = place.FromZ; z <= place.ToZ; z++)
        {
            for (var x = place.FromX; x <= place.ToX; x++)
                Enter(slot, CellAt(x, z));
        }
    }

    private void Enter(int slot, int cell)
    {
        var link = freeLink;
        if (link != 0)
            freeLink = links[link].Next;
        else
            link = linkCount++;

        if (link == links.Length)
            Array.Resize(ref links, link * 2);

        links[link] = new(slot, heads[cell]);
        heads[cell] = link;
    }

    private void Leave(int slot)
    {
        var place = places[slot];
        if (place.IsWide)
        {
            Leave(slot, Wide);
            return;
        }

        for (var z = place.FromZ; z <= place.ToZ; z++)
        {
            for (var x = place.FromX; x <= place.ToX; x++)
                Leave(slot, CellAt(x, z));
        }
    }

    private void Leave(int slot, int cell)
    {
        var before = 0;
        var link = heads[cell];
        while (links[link].Slot != slot)
            (before, link) = (link, links[link].Next);

        if (before == 0)
            heads[cell] = links[link].Next;
        else
            links[before] = links[before] with { Next = links[link].Next };

        links[link] = new(-1, freeLink);
        freeLink = link;
    }

    /// <summary>All that a query needs to pass over most shapes.</summary>
    private struct Sight
    {
        public Vector3 Min;
        public int LayerBit;
        public Vector3 Max;

        /// <summary>The last query that saw it: it stands in several cells.</summary>
        public int Query;
    }

    /// <summary>One shape in one cell, and where the next one of that cell stands.</summary>
    private readonly record struct Link(int Slot, int Next);

    private readonly record struct Place(int FromX, int FromZ, int ToX, int ToZ)
    {
        /// <summary>What covers a large part of the grid is tested by every query instead.</summary>
        public bool IsWide => ToX - FromX >= Cells || ToZ - FromZ >= Cells || (ToX - FromX + 1) * (ToZ - FromZ + 1) > MostCellsEach;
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
            var entries = Vector3.Min(one, other);
            var exits = Vector3.Max(one, other);
            return MathF.Max(MathF.Max(entries.X, entries.Y), MathF.Max(entries.Z, 0))
                <= MathF.Min(MathF.Min(exits.X, exits.Y), MathF.Min(exits.Z, length));
        }
    }
}
