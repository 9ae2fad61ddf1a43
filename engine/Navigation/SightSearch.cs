namespace Borvane.Engine;

/// <summary>Finds the points of a mesh that can be seen from a place, by looking through one triangle into the next.</summary>
internal sealed class SightSearch(Triangulation triangles, bool[] isOpen)
{
    private readonly Stack<View> views = new();

    /// <summary>The only place to look for; null to find everything that is visible.</summary>
    private Spot? target;
    private int targetTriangle;
    private bool sawTarget;

    /// <summary>The points that were seen. A point may occur twice.</summary>
    public List<int> Seen { get; } = [];

    /// <summary>Looks all around from a place in or on the edge of a triangle.</summary>
    public void Look(Spot from, int triangle)
    {
        target = null;
        targetTriangle = Triangulation.None;
        LookFrom(from, triangle);
    }

    /// <summary>Whether one place can be seen from another. Looks only in that direction.</summary>
    public bool Sees(Spot from, int triangle, Spot target, int targetTriangle)
    {
        this.target = target;
        this.targetTriangle = targetTriangle;
        sawTarget = false;
        LookFrom(from, triangle);
        return sawTarget;
    }

    private void LookFrom(Spot from, int triangle)
    {
        Seen.Clear();
        for (var side = triangle * 3; side < triangle * 3 + 3; side++)
        {
            if (triangles.SpotOf(triangles.BeginOf(side)) == from)
            {
                LookFromPoint(from, side);
                return;
            }
        }

        Begin(from, triangle);
        for (var side = triangle * 3; side < triangle * 3 + 3; side++)
        {
            // A place on a side belongs to both triangles.
            var twin = triangles.TwinOf(side);
            if (twin != Triangulation.None && Side(from, side) == 0)
                Begin(from, twin / 3);
        }

        LookOn(from);
    }

    private void LookFromPoint(Spot from, int first)
    {
        var side = first;
        do
        {
            Begin(from, side / 3);
            side = triangles.TwinOf(Triangulation.Previous(side));
        }
        while (side != first);

        LookOn(from);
    }

    private void Begin(Spot from, int triangle)
    {
        if (!isOpen[triangle])
            return;

        sawTarget |= triangle == targetTriangle;
        for (var side = triangle * 3; side < triangle * 3 + 3; side++)
        {
            Seen.Add(triangles.BeginOf(side));
            if (Side(from, side) > 0)
                Push(from, side, BeginSpot(side), BeginSpot(Triangulation.Next(side)));
        }
    }

    private void LookOn(Spot from)
    {
        while (views.TryPop(out var view))
        {
            var side = view.Side;
            var apex = triangles.BeginOf(Triangulation.Previous(side));
            var spot = triangles.SpotOf(apex);
            sawTarget |= side / 3 == targetTriangle;

            var isLeftOfRight = Spot.Side(from, view.Right, spot) >= 0;
            var isRightOfLeft = Spot.Side(from, view.Left, spot) <= 0;
            if (isLeftOfRight && isRightOfLeft)
                Seen.Add(apex);

            // The apex divides the view: one part continues through each of the two other sides.
            if (Spot.Side(from, view.Right, spot) > 0)
                Push(from, Triangulation.Next(side), view.Right, isRightOfLeft ? spot : view.Left);

            if (Spot.Side(from, view.Left, spot) < 0)
                Push(from, Triangulation.Previous(side), isLeftOfRight ? spot : view.Right, view.Left);
        }
    }

    private void Push(Spot from, int side, Spot right, Spot left)
    {
        if (target is { } place && (Spot.Side(from, right, place) < 0 || Spot.Side(from, left, place) > 0))
            return;

        var twin = triangles.TwinOf(side);
        if (twin != Triangulation.None && isOpen[twin / 3])
            views.Push(new(twin, right, left));
    }

    private long Side(Spot from, int side) => Spot.Side(BeginSpot(side), BeginSpot(Triangulation.Next(side)), from);

    private Spot BeginSpot(int side) => triangles.SpotOf(triangles.BeginOf(side));

    /// <summary>A part of the view that is still to be searched: through one side, between two directions.</summary>
    private readonly record struct View(int Side, Spot Right, Spot Left);
}
