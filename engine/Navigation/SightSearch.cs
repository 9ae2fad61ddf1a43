namespace Borvane.Engine;

/// <summary>Finds the points of a mesh that can be seen from a place, by looking through one triangle into the next.</summary>
internal sealed class SightSearch(Triangulation triangles, bool[] isOpen)
{
    private readonly Stack<View> views = new();
    private Spot target;
    private int targetTriangle;

    /// <summary>What was seen; a point may come twice.</summary>
    public List<int> Seen { get; } = [];

    /// <summary>Whether the place that was looked for was among it.</summary>
    public bool SawTarget { get; private set; }

    /// <summary>Looks around from a place in or on the edge of a triangle, for another place in one if wanted.</summary>
    public void Look(Spot from, int triangle, Spot target = default, int targetTriangle = Triangulation.None)
    {
        Seen.Clear();
        SawTarget = false;
        this.target = target;
        this.targetTriangle = targetTriangle;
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
            // On a side it stands in both triangles.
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

        SawTarget |= triangle == targetTriangle;
        for (var side = triangle * 3; side < triangle * 3 + 3; side++)
        {
            Seen.Add(triangles.BeginOf(side));
            if (Side(from, side) > 0)
                Push(side, BeginSpot(side), BeginSpot(Triangulation.Next(side)));
        }
    }

    private void LookOn(Spot from)
    {
        while (views.TryPop(out var view))
        {
            var side = view.Side;
            var apex = triangles.BeginOf(Triangulation.Previous(side));
            var spot = triangles.SpotOf(apex);
            if (side / 3 == targetTriangle)
                SawTarget |= Spot.Side(from, view.Right, target) >= 0 && Spot.Side(from, view.Left, target) <= 0;

            var isLeftOfRight = Spot.Side(from, view.Right, spot) >= 0;
            var isRightOfLeft = Spot.Side(from, view.Left, spot) <= 0;
            if (isLeftOfRight && isRightOfLeft)
                Seen.Add(apex);

            // The apex parts the view: one half goes through each of the two other sides.
            if (Spot.Side(from, view.Right, spot) > 0)
                Push(Triangulation.Next(side), view.Right, isRightOfLeft ? spot : view.Left);

            if (Spot.Side(from, view.Left, spot) < 0)
                Push(Triangulation.Previous(side), isLeftOfRight ? spot : view.Right, view.Left);
        }
    }

    private void Push(int side, Spot right, Spot left)
    {
        var twin = triangles.TwinOf(side);
        if (twin != Triangulation.None && isOpen[twin / 3])
            views.Push(new(twin, right, left));
    }

    private long Side(Spot from, int side) => Spot.Side(BeginSpot(side), BeginSpot(Triangulation.Next(side)), from);

    private Spot BeginSpot(int side) => triangles.SpotOf(triangles.BeginOf(side));

    /// <summary>What is still to be seen through a side, between two directions.</summary>
    private readonly record struct View(int Side, Spot Right, Spot Left);
}
