namespace Borvane.Engine;

/// <summary>Directions, distances and angles between vectors. Angles are degrees.</summary>
public static class Vectors
{
    private const float Shortest = 1e-5f;

    /// <summary>The vector with length 1; zero when it is too short to have a direction.</summary>
    public static Vector3 Unit(this Vector3 vector)
    {
        var length = vector.Length();
        return length > Shortest ? vector / length : Vector3.Zero;
    }

    /// <inheritdoc cref="Unit(Vector3)"/>
    public static Vector2 Unit(this Vector2 vector)
    {
        var length = vector.Length();
        return length > Shortest ? vector / length : Vector2.Zero;
    }

    /// <summary>The vector without its height.</summary>
    public static Vector3 Flat(this Vector3 vector) => vector with { Y = 0 };

    /// <summary>Whether two points are the same but for rounding.</summary>
    public static bool IsNear(this Vector3 point, Vector3 other) => Vector3.DistanceSquared(point, other) < 9.9999994e-11f;

    /// <summary>The closest point on the line between two others.</summary>
    public static Vector3 ClosestOnLine(this Vector3 point, Vector3 from, Vector3 to)
    {
        var along = to - from;
        return from == to ? from : from + along * Math.Clamp(Vector3.Dot(point - from, along) / along.LengthSquared(), 0, 1);
    }

    /// <summary>Moves towards a point by one step, but not past it.</summary>
    public static Vector3 MoveTowards(this Vector3 from, Vector3 to, float step)
    {
        var distance = Vector3.Distance(from, to);
        return distance <= step || distance == 0 ? to : from + (to - from) * (step / distance);
    }

    public static float AngleTo(this Vector3 from, Vector3 to) =>
        float.RadiansToDegrees(MathF.Acos(Math.Clamp(Vector3.Dot(from.Unit(), to.Unit()), -1, 1)));

    /// <summary>From -180 to 180; positive in the direction in which yaw turns around the up axis.</summary>
    public static float SignedAngleTo(this Vector3 from, Vector3 to, Vector3 axis) =>
        MathF.CopySign(from.AngleTo(to), Vector3.Dot(axis, Vector3.Cross(from, to)));
}
