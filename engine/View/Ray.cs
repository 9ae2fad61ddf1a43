namespace Borvane.Engine;

/// <summary>A ray from a point. The length of its direction is 1.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;

    /// <summary>
    /// Whether it hits a plane, and how far away. The distance is negative if the plane is behind the origin. A ray along the
    /// plane misses it.
    /// </summary>
    public bool Meets(Plane plane, out float distance)
    {
        distance = plane.Meet(Origin, Direction) ?? 0;
        return distance > 0;
    }
}
