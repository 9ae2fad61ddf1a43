namespace Borvane.Engine;

/// <summary>
/// Where somebody of a given size can walk on a map. Paths are the shortest there are: they turn only at the corners of
/// obstacles, and which corners see each other is known beforehand.
/// </summary>
public sealed class NavigationMesh
{
    private readonly PathSearch search;

    internal NavigationMesh(Triangulation triangles, bool[] isOpen) =>
        search = new PathSearch(triangles, isOpen, new CornerGraph(triangles, isOpen));

    /// <summary>Builds it from the solid shapes of a world: whatever stands in the way of a capsule on the ground.</summary>
    /// <param name="area">What counts as the map.</param>
    /// <param name="radius">Kept between paths and obstacles; a little more than the one who walks has.</param>
    public static NavigationMesh Build(ShapeSpace shapes, Bounds area, float radius, float height, int mask) =>
        new NavigationMeshBuilder(shapes, area, radius, height, mask).Build();

    /// <summary>The point of the mesh that is nearest to a point, if there is one within a distance.</summary>
    public bool NearestPoint(Vector3 point, float distance, out Vector3 nearest)
    {
        var found = search.Settle(point, out var place);
        // A point on the mesh stays as it is.
        nearest = place == Spot.At(point) ? point with { Y = 0 } : place.Position;
        return found && Vector3.Distance(point, nearest) <= distance;
    }

    /// <summary>The shortest way between the points of the mesh that are nearest to two points. False without a mesh there.</summary>
    /// <param name="path">Is emptied, then gets the way's points, both ends included.</param>
    public bool FindPath(Vector3 from, Vector3 to, List<Vector3> path)
    {
        path.Clear();
        return search.FindPath(from, to, path);
    }
}
