namespace Borvane.Engine;

/// <summary>
/// Fills a rectangle with triangles between points, so that chosen lines run along their sides. Each triangle has three
/// sides in a row, counterclockwise; a side has a number, the point where it begins, and its twin in the neighbour.
/// </summary>
internal sealed class Triangulation
{
    public const int None = -1;

    private readonly Stack<int> doubtful = new();
    private readonly Queue<(int From, int To)> crossed = new();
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
        var (side, turn) = (from, 0);
        for (var outside = 0; outside < 3;)
        {
            if (SideOf(side, point) < 0 && twins[side] != None)
            {
                // Turning left or right by chance, the walk can't go in circles.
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
        var (second, third) = (AddTriangle(begins[b], begins[c], added), AddTriangle(begins[c], begins[a], added));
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
            // On a side, the point leaves a triangle without an inside behind it: the turned side makes two good ones.
            if (SideOf(outer, point) == 0)
                Split(outer, added);
            else
                doubtful.Push(outer);
        }

        Improve(added);
        return added;
    }

    /// <summary>Makes a line run along sides of triangles.</summary>
    public void Fix(int from, int to)
    {
        while (from != to)
        {
            var side = Leave(from, to, out var reached);
            if (reached != None)
            {
                Fix(side);
                from = reached;
                continue;
            }

            var next = Clear(from, to, side);
            Fix(from, next);
            from = next;
        }
    }

    private long SideOf(int side, Spot point) => Spot.Side(spots[begins[side]], spots[begins[Next(side)]], point);

    private void Fix(int side)
    {
        isFixed[side] = true;
        if (twins[side] != None)
            isFixed[twins[side]] = true;
    }

    /// <summary>The side by which a line leaves a point: one that it runs along, or the opposite one that it crosses.</summary>
    private int Leave(int from, int to, out int reached)
    {
        var (a, b) = (spots[from], spots[to]);
        var side = sideAt[from];
        while (true)
        {
            var (right, left) = (begins[Next(side)], begins[Previous(side)]);
            var (rightSide, leftSide) = (Spot.Side(a, b, spots[right]), Spot.Side(a, b, spots[left]));
            if (rightSide == 0 && Spot.Ahead(a, b, spots[right]) > 0)
            {
                reached = right;
                return side;
            }

            if (rightSide < 0 && leftSide > 0)
            {
                reached = None;
                return Next(side);
            }

            side = twins[Previous(side)];
        }
    }

    /// <summary>Turns the sides that a line crosses until it is one itself, up to the first point or fixed side that it meets.</summary>
    private int Clear(int from, int to, int side)
    {
        int meeting;
        crossed.Clear();
        var (a, b) = (spots[from], spots[to]);
        for (var twin = twins[side]; ; twin = twins[side])
        {
            if (isFixed[side])
                return Cross(from, to, side);

            crossed.Enqueue((begins[side], begins[twin]));
            var apex = begins[Previous(twin)];
            var apexSide = Spot.Side(a, b, spots[apex]);
            if (apexSide == 0)
            {
                meeting = apex;
                break;
            }

            side = apexSide > 0 ? Next(twin) : Previous(twin);
        }

        while (crossed.TryDequeue(out var line))
        {
            side = Between(line.From, line.To);
            var (one, other) = (begins[Previous(side)], begins[Previous(twins[side])]);
            if (!AreApart(one, other, line.From, line.To))
            {
                // Turned now it would lie outside the two triangles; its neighbours come first.
                crossed.Enqueue(line);
                continue;
            }

            Turn(side);
            if (AreApart(from, meeting, one, other))
                crossed.Enqueue((one, other));
        }

        return meeting;
    }

    /// <summary>Whether two points lie on different sides of a line, and neither on it.</summary>
    private bool AreApart(int from, int to, int one, int other) =>
        Math.Sign(Spot.Side(spots[from], spots[to], spots[one])) * Math.Sign(Spot.Side(spots[from], spots[to], spots[other])) < 0;

    /// <summary>The point where a line crosses a fixed one, which from there on consists of two.</summary>
    private int Cross(int from, int to, int side)
    {
        var (begin, end) = (begins[side], begins[Next(side)]);
        var (a, b, c, d) = (spots[from], spots[to], spots[begin], spots[end]);
        var share = (double)Spot.Side(a, b, c) / (Spot.Side(a, b, c) - Spot.Side(a, b, d));
        var at = new Spot((int)Math.Round(c.X + (d.X - c.X) * share), (int)Math.Round(c.Z + (d.Z - c.Z) * share));
        if (at == c || at == d)
            return at == c ? begin : end;

        isFixed[side] = isFixed[twins[side]] = false;
        var meeting = Add(at);
        Fix(begin, meeting);
        Fix(meeting, end);
        return meeting;
    }

    private int Between(int from, int to)
    {
        var side = sideAt[from];
        while (begins[Next(side)] != to)
            side = twins[Previous(side)];

        return side;
    }

    private void Split(int side, int added)
    {
        var (wasFixed, begin, end) = (isFixed[side], begins[side], begins[Next(side)]);
        isFixed[side] = isFixed[twins[side]] = false;
        Turn(side);
        doubtful.Push(Next(side));
        doubtful.Push(Previous(twins[side]));
        if (!wasFixed)
            return;

        Fix(Between(begin, added));
        Fix(Between(added, end));
    }

    /// <summary>Turns sides around a new point until no triangle is thinner than it must be.</summary>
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

        var (first, second, third) = (From(a, point), From(b, point), From(c, point));
        return (Int128)first.Square * (second.X * third.Z - third.X * second.Z)
            + (Int128)second.Square * (third.X * first.Z - first.X * third.Z)
            + (Int128)third.Square * (first.X * second.Z - second.X * first.Z) > 0;
    }

    /// <summary>Replaces the side between two triangles by the other diagonal of the shape that they make.</summary>
    private void Turn(int side)
    {
        var twin = twins[side];
        var (one, other) = (begins[Previous(side)], begins[Previous(twin)]);
        var (begin, end) = (begins[side], begins[twin]);
        var (a, b, c, d) = (Outer(Next(side)), Outer(Previous(side)), Outer(Next(twin)), Outer(Previous(twin)));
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
