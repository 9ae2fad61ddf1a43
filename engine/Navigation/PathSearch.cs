namespace Borvane.Engine;

/// <summary>An A* search from corner to corner. Its buffers are reused, so that a search allocates nothing.</summary>
internal sealed class PathSearch(Triangulation triangles, bool[] isOpen, CornerGraph corners)
{
    private const int Start = -1;
    private readonly SightSearch sight = new(triangles, isOpen);
    private readonly PriorityQueue<int, float> waiting = new();
    private readonly Step[] steps = new Step[corners.Count + 1];
    private readonly Queue<int> around = new();
    private readonly int[] visits = new int[isOpen.Length];
    private Spot goal;
    private int search;
    private int visit;

    /// <summary>The triangle that contains the place found last by <see cref="Settle"/>.</summary>
    private int triangle;

    /// <summary>The index of the goal, which follows those of the corners.</summary>
    private int Goal => corners.Count;

    public bool FindPath(Vector3 from, Vector3 to, List<Vector3> path)
    {
        if (!Settle(to, out goal))
            return false;

        var goalTriangle = triangle;
        if (!Settle(from, out var start))
            return false;

        path.Add(start.Position);
        if (start == goal || sight.Sees(start, triangle, goal, goalTriangle))
        {
            path.Add(goal.Position);
            return true;
        }

        search++;
        waiting.Clear();
        sight.Look(start, triangle);
        foreach (var spot in sight.Seen)
        {
            if (corners.CornerAt(spot, start) is >= 0 and var corner)
                Reach(corner, Start, Spot.Distance(start, corners.SpotOf(corner)));
        }

        sight.Look(goal, goalTriangle);
        foreach (var spot in sight.Seen)
        {
            if (corners.CornerAt(spot, goal) is >= 0 and var corner)
                steps[corner].SeesGoal = search;
        }

        if (!Walk())
            return false;

        var first = path.Count;
        path.Add(goal.Position);
        for (var step = steps[Goal].Before; step != Start; step = steps[step].Before)
            path.Add(corners.SpotOf(step).Position);

        path.Reverse(first, path.Count - first);
        return true;
    }

    /// <summary>Finds the place on the mesh that is nearest to a point.</summary>
    public bool Settle(Vector3 point, out Spot place)
    {
        var (min, max) = (triangles.SpotOf(0), triangles.SpotOf(2));
        place = Spot.At(Vector3.Clamp(point, min.Position, max.Position with { Y = float.MaxValue }));
        triangle = triangles.Find(place, triangle * 3) / 3;
        return isOpen[triangle] || SettleAround(point, ref place);
    }

    private bool Walk()
    {
        while (waiting.TryDequeue(out var corner, out _))
        {
            if (corner == Goal)
                return true;

            if (steps[corner].IsDone)
                continue;

            steps[corner].IsDone = true;
            var length = steps[corner].Length;
            if (steps[corner].SeesGoal == search)
                Reach(Goal, corner, length + Spot.Distance(corners.SpotOf(corner), goal));

            foreach (ref readonly var line in corners.LinesOf(corner))
                Reach(line.To, corner, length + line.Length);
        }

        return false;
    }

    private void Reach(int corner, int before, float length)
    {
        ref var step = ref steps[corner];
        if (step.Search == search && (step.IsDone || step.Length <= length))
            return;

        step.Search = search;
        step.IsDone = false;
        step.Before = before;
        step.Length = length;
        waiting.Enqueue(corner, length + (corner == Goal ? 0 : Spot.Distance(corners.SpotOf(corner), goal)));
    }

    /// <summary>Finds the nearest way out of the obstacles around a place, triangle by triangle.</summary>
    private bool SettleAround(Vector3 point, ref Spot place)
    {
        visit++;
        around.Clear();
        around.Enqueue(triangle);
        visits[triangle] = visit;
        var nearest = point;
        var best = float.PositiveInfinity;
        var found = Triangulation.None;
        while (around.TryDequeue(out var blocked))
        {
            for (var side = blocked * 3; side < blocked * 3 + 3; side++)
            {
                var next = triangles.TwinOf(side) / 3;
                if (triangles.TwinOf(side) == Triangulation.None || visits[next] == visit)
                    continue;

                var closest = ClosestOn(side, point);
                var distance = Vector3.DistanceSquared(closest, point with { Y = 0 });
                if (distance >= best)
                    continue;

                if (isOpen[next])
                {
                    nearest = closest;
                    best = distance;
                    found = next;
                    continue;
                }

                visits[next] = visit;
                around.Enqueue(next);
            }
        }

        if (found == Triangulation.None)
            return false;

        triangle = found;
        place = SpotIn(found, nearest);
        return true;
    }

    /// <summary>The spot in a triangle, in whole centimetres, that is nearest to a point on its edge.</summary>
    private Spot SpotIn(int found, Vector3 point)
    {
        var middle = Spot.At(point);
        var nearest = SpotAt(found * 3);
        var best = float.PositiveInfinity;
        for (var i = 0; i < 12; i++)
        {
            var candidate = i < 9 ? new Spot(middle.X + i % 3 - 1, middle.Z + i / 3 - 1) : SpotAt(found * 3 + i - 9);
            var distance = Vector3.DistanceSquared(candidate.Position, point);
            if (distance < best && Holds(found, candidate))
            {
                nearest = candidate;
                best = distance;
            }
        }

        return nearest;
    }

    private bool Holds(int found, Spot spot)
    {
        var (a, b, c) = (SpotAt(found * 3), SpotAt(found * 3 + 1), SpotAt(found * 3 + 2));
        return Spot.Side(a, b, spot) >= 0 && Spot.Side(b, c, spot) >= 0 && Spot.Side(c, a, spot) >= 0;
    }

    private Vector3 ClosestOn(int side, Vector3 point) =>
        point.ClosestOnLine(SpotAt(side).Position, SpotAt(Triangulation.Next(side)).Position);

    private Spot SpotAt(int side) => triangles.SpotOf(triangles.BeginOf(side));

    /// <summary>How a corner was reached in the last search that got there.</summary>
    private struct Step
    {
        public int Search;
        public int SeesGoal;
        public int Before;
        public float Length;
        public bool IsDone;
    }
}
