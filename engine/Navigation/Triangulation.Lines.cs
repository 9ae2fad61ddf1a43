namespace Borvane.Engine;

/// <summary>Lines that the triangulation must contain: sides that cross them are flipped.</summary>
internal sealed partial class Triangulation
{
    private readonly Queue<(int From, int To)> crossed = new();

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
            var right = begins[Next(side)];
            var left = begins[Previous(side)];
            var rightSide = Spot.Side(a, b, spots[right]);
            var leftSide = Spot.Side(a, b, spots[left]);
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

    /// <summary>
    /// Flips the sides that a line crosses until it is a side itself, up to the first point or fixed side on it. Returns that
    /// point.
    /// </summary>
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
            var one = begins[Previous(side)];
            var other = begins[Previous(twins[side])];
            if (!AreApart(one, other, line.From, line.To))
            {
                // Flipped now it would lie outside of its two triangles, so its neighbours come first.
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

    /// <summary>Splits a fixed line where another one crosses it, and returns that point.</summary>
    private int Cross(int from, int to, int side)
    {
        var begin = begins[side];
        var end = begins[Next(side)];
        var a = spots[from];
        var b = spots[to];
        var c = spots[begin];
        var d = spots[end];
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
}
