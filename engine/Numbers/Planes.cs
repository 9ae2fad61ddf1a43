namespace Borvane.Engine;

/// <summary>Planes by a point and a normal, and where lines meet them.</summary>
public static class Planes
{
    public static Plane Through(Vector3 point, Vector3 normal)
    {
        normal = normal.Unit();
        return new(normal, -Vector3.Dot(normal, point));
    }

    /// <summary>How far a point lies above the plane, negative below it.</summary>
    public static float DistanceTo(this Plane plane, Vector3 point) => Plane.DotCoordinate(plane, point);

    /// <summary>How far along a line it meets the plane, negative behind its origin; null when they are parallel.</summary>
    public static float? Meet(this Plane plane, Vector3 origin, Vector3 direction)
    {
        var approach = Vector3.Dot(plane.Normal, direction);
        return MathF.Abs(approach) < 1e-6f ? null : -plane.DistanceTo(origin) / approach;
    }
}
