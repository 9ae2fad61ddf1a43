namespace Borvane.Engine;

/// <summary>From a point into a direction of length one.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;

    /// <summary>Where it meets a plane. The distance is negative behind the origin; a ray along the plane misses.</summary>
    public bool Meets(Plane plane, out float distance)
    {
        distance = plane.Meet(Origin, Direction) ?? 0;
        return distance > 0;
    }
}
