namespace Borvane.Engine;

/// <summary>The rules by which the game compares, moves and converts numbers.</summary>
public static class Numbers
{
    public static bool NearlyEqual(float a, float b) =>
        MathF.Abs(a - b) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), 8 * float.Epsilon);

    /// <summary>A step towards a value that lands exactly on it.</summary>
    public static float MoveTowards(float from, float to, float step) =>
        MathF.Abs(to - from) <= step ? to : from + MathF.CopySign(step, to - from);

    /// <summary>From one value to another; outside 0 to 1 it stands at the nearer end.</summary>
    public static float Blend(float from, float to, float t) => float.Lerp(from, to, Math.Clamp(t, 0, 1));

    /// <summary>From 0 to 1, slow at both ends.</summary>
    public static float Soft(float part) => part * part * (3 - 2 * part);

    /// <summary>Cuts off the fraction. What has no place in an int gives the lowest one, on every machine.</summary>
    public static int ToInt32(float value) => value is >= int.MinValue and < -(float)int.MinValue ? (int)value : int.MinValue;

    /// <inheritdoc cref="ToInt32(float)"/>
    public static int ToInt32(double value) => value is > int.MinValue - 1.0 and < int.MaxValue + 1.0 ? (int)value : int.MinValue;
}
