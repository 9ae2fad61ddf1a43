namespace Borvane.Engine;

/// <summary>
/// The area of a map in which characters of a given size can walk. Paths are the shortest possible: they turn only at the corners
/// of obstacles, and which corners see each other is computed in advance.
/// </summary>
public sealed class NavigationMesh
{
    private readonly PathSearch search;

    internal NavigationMesh(Triangulation triangles, bool[] isOpen) =>
        search = new PathSearch(triangles, isOpen, new CornerGraph(triangles, isOpen));

    /// <summary>Builds the mesh. Obstacles are the solid shapes of a world that block a capsule on the ground.</summary>
    /// <param name="area">The area of the map.</param>
    /// <param name="radius">The distance between paths and obstacles: slightly more than the radius of a character.</param>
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

    /// <summary>Finds the shortest path between two points, or the points of the mesh nearest to them. False for none.</summary>
    /// <param name="path">Is cleared, then gets the points of the path, including both ends.</param>
    public bool FindPath(Vector3 from, Vector3 to, List<Vector3> path)
    {
        path.Clear();
        return search.FindPath(from, to, path);
    }
}
