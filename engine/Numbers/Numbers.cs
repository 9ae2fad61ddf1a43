namespace Borvane.Engine;

/// <summary>The rules by which the game compares, moves and converts numbers.</summary>
public static class Numbers
{
    public static bool NearlyEqual(float a, float b) =>
        MathF.Abs(a - b) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), 8 * float.Epsilon);

    /// <summary>Moves towards a value by one step, but not past it.</summary>
    public static float MoveTowards(float from, float to, float step) =>
        MathF.Abs(to - from) <= step ? to : from + MathF.CopySign(step, to - from);

    /// <summary>Interpolates between two values. <paramref name="t"/> is clamped between 0 and 1.</summary>
    public static float Blend(float from, float to, float t) => float.Lerp(from, to, Math.Clamp(t, 0, 1));

    /// <summary>Eases from 0 to 1, slow at both ends (smoothstep).</summary>
    public static float Soft(float part) => part * part * (3 - 2 * part);

    /// <summary>Cuts off the fraction. A value out of range gives the lowest int, on every machine.</summary>
    public static int ToInt32(float value) => value is >= int.MinValue and < -(float)int.MinValue ? (int)value : int.MinValue;

    /// <inheritdoc cref="ToInt32(float)"/>
    public static int ToInt32(double value) => value is > int.MinValue - 1.0 and < int.MaxValue + 1.0 ? (int)value : int.MinValue;
}
