namespace Borvane.Engine;

/// <summary>
/// A constrained Delaunay triangulation: fills a rectangle with triangles between points, so that chosen lines run along their
/// sides. Each triangle has three consecutive sides, counterclockwise. A side has an index, the point where it begins, and its
/// twin in the neighbouring triangle.
/// </summary>
internal sealed partial class Triangulation
{
    public const int None = -1;

    private readonly Stack<int> doubtful = new();
    private int[] begins = new int[64];
    private int[] twins = new int[64];
    private bool[] isFixed = new bool[64];
    private Spot[] spots = new Spot[64];
    private int[] sideAt = new int[64];
    private int last;

    public Triangulation(Spot min, Spot max)
    {
        foreach (var corner in (Spot[])[min, new(max.X, min.Z), max, new(min.X, max.Z)])
            AddSpot(corner);

        var one = AddTriangle(0, 1, 2);
        var other = AddTriangle(0, 2, 3);
        Join(one + 2, other);
    }

    public int SpotCount { get; private set; }

    public int SideCount { get; private set; }

    public Spot SpotOf(int spot) => spots[spot];

    public int BeginOf(int side) => begins[side];

    public int TwinOf(int side) => twins[side];

    /// <summary>Some side that begins at a point.</summary>
    public int SideAt(int spot) => sideAt[spot];

    public static int Next(int side) => side % 3 == 2 ? side - 2 : side + 1;

    public static int Previous(int side) => side % 3 == 0 ? side + 2 : side - 1;

    /// <summary>A side of the triangle that holds a point, found by walking there from another one.</summary>
    public int Find(Spot point, int from)
    {
        var side = from;
        var turn = 0;
        for (var outside = 0; outside < 3;)
        {
            if (SideOf(side, point) < 0 && twins[side] != None)
            {
                // Turning left or right at random keeps the walk from going in circles.
                side = twins[side];
                turn = turn * 1103515245 + 12345;
                side = (turn & 0x10000) == 0 ? Next(side) : Previous(side);
                outside = 0;
                continue;
            }

            side = Next(side);
            outside++;
        }

        return side;
    }

    /// <summary>Adds a point, or finds the one that is there.</summary>
    public int Add(Spot point)
    {
        var side = Find(point, last);
        for (var i = 0; i < 3; i++, side = Next(side))
        {
            if (spots[begins[side]] == point)
                return begins[side];
        }

        var added = AddSpot(point);
        var (a, b, c) = (side, Next(side), Previous(side));
        var second = AddTriangle(begins[b], begins[c], added);
        var third = AddTriangle(begins[c], begins[a], added);
        Take(second, b);
        Take(third, c);
        Put(b, begins[b], false);
        Put(c, added, false);
        Join(b, second + 2);
        Join(second + 1, third + 2);
        Join(third + 1, c);
        last = a;
        foreach (var outer in (ReadOnlySpan<int>)[a, second, third])
        {
            // If the point lies on a side, this triangle has no area: flipping that side makes two good ones.
            if (SideOf(outer, point) == 0)
                Split(outer, added);
            else
                doubtful.Push(outer);
        }

        Improve(added);
        return added;
    }

    private long SideOf(int side, Spot point) => Spot.Side(spots[begins[side]], spots[begins[Next(side)]], point);

    /// <summary>The side from one point to another.</summary>
    private int Between(int from, int to)
    {
        var side = sideAt[from];
        while (side != None && begins[Next(side)] != to)
            side = twins[Previous(side)];

        if (side != None)
            return side;

        // The search can't go around a corner of the rectangle, so it continues in the other direction.
        side = sideAt[from];
        while (begins[Next(side)] != to)
            side = Next(twins[side]);

        return side;
    }

    private void Split(int side, int added)
    {
        var wasFixed = isFixed[side];
        var begin = begins[side];
        var end = begins[Next(side)];
        isFixed[side] = isFixed[twins[side]] = false;
        Turn(side);
        doubtful.Push(Next(side));
        doubtful.Push(Previous(twins[side]));
        if (!wasFixed)
            return;

        Fix(Between(begin, added));
        Fix(Between(added, end));
    }

    /// <summary>Flips sides around a new point until all triangles there meet the Delaunay condition.</summary>
    private void Improve(int added)
    {
        while (doubtful.TryPop(out var side))
        {
            var twin = twins[side];
            if (twin == None || isFixed[side] || begins[Previous(side)] != added)
                continue;

            if (!IsWithinCircle(spots[begins[side]], spots[begins[Next(side)]], spots[added], spots[begins[Previous(twin)]]))
                continue;

            Turn(side);
            doubtful.Push(Next(side));
            doubtful.Push(Previous(twin));
        }
    }

    private static bool IsWithinCircle(Spot a, Spot b, Spot c, Spot point)
    {
        static (long X, long Z, long Square) From(Spot spot, Spot point)
        {
            long x = spot.X - point.X;
            long z = spot.Z - point.Z;
            return (x, z, x * x + z * z);
        }

        var first = From(a, point);
        var second = From(b, point);
        var third = From(c, point);
        return (Int128)first.Square * (second.X * third.Z - third.X * second.Z)
            + (Int128)second.Square * (third.X * first.Z - first.X * third.Z)
            + (Int128)third.Square * (first.X * second.Z - second.X * first.Z) > 0;
    }

    /// <summary>Flips a side: replaces it by the other diagonal of the shape that its two triangles make.</summary>
    private void Turn(int side)
    {
        var twin = twins[side];
        var one = begins[Previous(side)];
        var other = begins[Previous(twin)];
        var begin = begins[side];
        var end = begins[twin];
        var a = Outer(Next(side));
        var b = Outer(Previous(side));
        var c = Outer(Next(twin));
        var d = Outer(Previous(twin));
        Put(side, one, false);
        Put(twin, other, false);
        Join(side, twin);
        Put(Next(side), other, d);
        Put(Previous(side), end, a);
        Put(Next(twin), one, b);
        Put(Previous(twin), begin, c);
    }

    private (int Twin, bool IsFixed) Outer(int side) => (twins[side], isFixed[side]);

    private void Put(int side, int begin, (int Twin, bool IsFixed) outer)
    {
        Put(side, begin, outer.IsFixed);
        Join(side, outer.Twin);
    }

    private void Put(int side, int begin, bool fix)
    {
        begins[side] = begin;
        sideAt[begin] = side;
        isFixed[side] = fix;
    }

    private void Take(int side, int from)
    {
        isFixed[side] = isFixed[from];
        Join(side, twins[from]);
    }

    private void Join(int side, int twin)
    {
        twins[side] = twin;
        if (twin != None)
            twins[twin] = side;
    }

    private int AddSpot(Spot spot)
    {
        if (SpotCount == spots.Length)
        {
            Array.Resize(ref spots, SpotCount * 2);
            Array.Resize(ref sideAt, SpotCount * 2);
        }

        spots[SpotCount] = spot;
        return SpotCount++;
    }

    private int AddTriangle(int a, int b, int c)
    {
        if (SideCount + 3 > begins.Length)
        {
            Array.Resize(ref begins, begins.Length * 2);
            Array.Resize(ref twins, begins.Length);
            Array.Resize(ref isFixed, begins.Length);
        }

        var first = SideCount;
        SideCount += 3;
        foreach (var corner in (ReadOnlySpan<int>)[a, b, c])
        {
            Put(first, corner, false);
            twins[first++] = None;
        }

        return SideCount - 3;
    }
}
