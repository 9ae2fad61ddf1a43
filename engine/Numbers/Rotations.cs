namespace Borvane.Engine;

/// <summary>Rotations from directions and angles. Angles are degrees: x is pitch (down), y yaw (to the right), z roll.</summary>
public static class Rotations
{
    /// <summary>
    /// The rotation that looks along a direction, with its top towards <paramref name="up"/>. For a zero direction, the identity.
    /// </summary>
    public static Quaternion Look(Vector3 forward, Vector3 up)
    {
        forward = forward.Unit();
        if (forward == Vector3.Zero)
            return Quaternion.Identity;

        var right = Vector3.Cross(up, forward).Unit();
        if (right == Vector3.Zero)
            right = Vector3.Cross(MathF.Abs(forward.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitZ, forward).Unit();

        up = Vector3.Cross(forward, right);
        return Quaternion.CreateFromRotationMatrix(new(
            right.X, right.Y, right.Z, 0,
            up.X, up.Y, up.Z, 0,
            forward.X, forward.Y, forward.Z, 0,
            0, 0, 0, 1));
    }

    public static Quaternion Look(Vector3 forward) => Look(forward, Vector3.UnitY);

    public static Quaternion FromEuler(Vector3 degrees) => Quaternion.CreateFromYawPitchRoll(
        float.DegreesToRadians(degrees.Y), float.DegreesToRadians(degrees.X), float.DegreesToRadians(degrees.Z));

    /// <summary>Its angles, each from 0 up to 360.</summary>
    public static Vector3 ToEuler(this Quaternion rotation)
    {
        var forward = Vector3.Transform(Vector3.UnitZ, rotation);
        var right = Vector3.Transform(Vector3.UnitX, rotation);
        var pitch = MathF.Asin(Math.Clamp(-forward.Y, -1, 1));

        // When looking straight up or down, yaw and roll are the same: all of it counts as yaw.
        if (MathF.Abs(forward.Y) > 0.99999f)
            return new(Degrees(pitch), Degrees(MathF.Atan2(-right.Z, right.X)), 0);

        var up = Vector3.Transform(Vector3.UnitY, rotation);
        return new(Degrees(pitch), Degrees(MathF.Atan2(forward.X, forward.Z)), Degrees(MathF.Atan2(right.Y, up.Y)));
    }

    /// <summary>How far one rotation is turned from another, in degrees.</summary>
    public static float AngleTo(this Quaternion from, Quaternion to)
    {
        var dot = MathF.Abs(Quaternion.Dot(from, to));
        return dot > 0.999999f ? 0 : float.RadiansToDegrees(2 * MathF.Acos(dot));
    }

    private static float Degrees(float radians)
    {
        var degrees = float.RadiansToDegrees(radians);
        degrees = degrees < 0 ? degrees + 360 : degrees;
        return degrees < 360 ? degrees : 0;
    }
}
