namespace Borvane.Engine;

/// <summary>Easing functions: from the share of the time that has passed, 0 to 1, to the share of the way.</summary>
public static class Ease
{
    private const float Beyond = 1.70158f;

    public static float Linear(float part) => part;

    /// <summary>Begins slowly.</summary>
    public static float In(float part) => part * part * part;

    /// <summary>Ends slowly.</summary>
    public static float Out(float part) => 1 - In(1 - part);

    /// <summary>Begins and ends slowly.</summary>
    public static float InOut(float part) => Numbers.Soft(part);

    /// <summary>Begins and ends slowly, and is faster in between than <see cref="InOut"/>.</summary>
    public static float InOutCircular(float part) => part < 0.5f
        ? (1 - MathF.Sqrt(1 - 4 * part * part)) / 2
        : (1 + MathF.Sqrt(1 - 4 * (1 - part) * (1 - part))) / 2;

    /// <summary>Goes a little too far and comes back.</summary>
    public static float Overshoot(float part) => 1 + (1 - part) * (1 - part) * ((Beyond + 1) * (part - 1) + Beyond);
}
