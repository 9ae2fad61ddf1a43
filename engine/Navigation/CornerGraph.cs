namespace Borvane.Engine;

/// <summary>
/// The mesh's visibility graph: the corners at which a shortest path can turn, and which of them see each other. A path bends
/// around a corner like a pulled string, so lines that run head-on into one are left out.
/// </summary>
internal sealed class CornerGraph
{
    private readonly Triangulation triangles;
    private readonly int[] cornerOf;
    private readonly List<Corner> corners = [];
    private readonly List<Line> lines = [];
    private readonly List<int> firstLines = [0];
    private readonly int[] seenBy;

    public CornerGraph(Triangulation triangles, bool[] isOpen)
    {
        this.triangles = triangles;
        cornerOf = new int[triangles.SpotCount];
        // The first four points are the corners of the rectangle around everything.
        for (var spot = 0; spot < cornerOf.Length; spot++)
            cornerOf[spot] = spot >= 4 && FindCorner(spot, isOpen) ? corners.Count - 1 : -1;

        seenBy = new int[corners.Count];
        var sight = new SightSearch(triangles, isOpen);
        for (var i = 0; i < corners.Count; i++)
        {
            sight.Look(corners[i].Spot, corners[i].Triangle);
            foreach (var spot in sight.Seen)
            {
                var other = cornerOf[spot];
                if (other < 0 || other == i || seenBy[other] == i + 1)
                    continue;

                seenBy[other] = i + 1;
                if (corners[i].IsPassedFrom(corners[other].Spot) && corners[other].IsPassedFrom(corners[i].Spot))
                    lines.Add(new(other, Spot.Distance(corners[i].Spot, corners[other].Spot)));
            }

            firstLines.Add(lines.Count);
        }
    }

    public int Count => corners.Count;

    public Spot SpotOf(int corner) => corners[corner].Spot;

    /// <summary>The corner at a point of the triangles; -1 for none, or if a path from a place would not turn there.</summary>
    public int CornerAt(int spot, Spot from)
    {
        var corner = cornerOf[spot];
        return corner >= 0 && corners[corner].IsPassedFrom(from) ? corner : -1;
    }

    public ReadOnlySpan<Line> LinesOf(int corner) =>
        System.Runtime.InteropServices.CollectionsMarshal.AsSpan(lines)[firstLines[corner]..firstLines[corner + 1]];

    /// <summary>Adds a corner at a point if an obstacle there takes up less than half of the view around it.</summary>
    private bool FindCorner(int spot, bool[] isOpen)
    {
        var side = triangles.SideAt(spot);
        var first = side;
        var open = -1;
        var blocks = 0;
        var right = default(Spot);
        var left = default(Spot);
        do
        {
            var next = triangles.TwinOf(Triangulation.Previous(side));
            if (isOpen[side / 3])
            {
                open = side / 3;
                if (!isOpen[next / 3])
                {
                    blocks++;
                    right = Target(next);
                }
            }
            else if (isOpen[next / 3])
            {
                left = Target(next);
            }

            side = next;
        }
        while (side != first);

        var at = triangles.SpotOf(spot);
        if (blocks == 0 || (blocks == 1 && Spot.Side(at, right, left) <= 0))
            return false;

        // Where two obstacles touch, a path may pass on either side.
        corners.Add(blocks == 1 ? new(at, right, left, open) : new(at, at, at, open));
        return true;
    }

    private Spot Target(int side) => triangles.SpotOf(triangles.BeginOf(Triangulation.Next(side)));

    /// <summary>A corner that can be seen from another one, and its distance.</summary>
    public readonly record struct Line(int To, float Length);

    private readonly record struct Corner(Spot Spot, Spot Right, Spot Left, int Triangle)
    {
        /// <summary>Whether a straight line from a place passes this corner with the obstacle on one side.</summary>
        public bool IsPassedFrom(Spot from) =>
            Math.Sign(Spot.Side(from, Spot, Right)) * Math.Sign(Spot.Side(from, Spot, Left)) >= 0;
    }
}
