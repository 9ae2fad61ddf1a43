namespace Borvane.Utility;

/// <summary>Returns two of a vector's three components.</summary>
public static class Vector3Utility
{
    public static Vector2 xy(this Vector3 vector) => new(vector.X, vector.Y);

    /// <summary>The position on the ground.</summary>
    public static Vector2 xz(this Vector3 vector) => new(vector.X, vector.Z);

    public static Vector2 yz(this Vector3 vector) => new(vector.Y, vector.Z);

    public static Vector2 yx(this Vector3 vector) => new(vector.Y, vector.X);

    public static Vector2 zx(this Vector3 vector) => new(vector.Z, vector.X);

    public static Vector2 zy(this Vector3 vector) => new(vector.Z, vector.Y);

    public static Vector3 PositionOnTheXZPlane(this Vector3 vector) => vector with { Y = 0 };
}
