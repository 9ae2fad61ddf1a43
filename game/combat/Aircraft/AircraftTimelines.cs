namespace Borvane.Game.Combat;

/// <summary>Animations that move an aircraft's model relative to the aircraft's position.</summary>
internal static class AircraftTimelines
{
    /// <summary>Out of the sky behind its caster, fast at first, its nose up as it brakes.</summary>
    public static readonly Timeline Arrival = new Timeline(3).Move("", 0, 3, (frame, part) =>
    {
        var left = (1 - part) * (1 - part);
        frame.LocalPosition = new Vector3(0, 6, -34) * left;
        frame.LocalRotation = Rotations.FromEuler(new(20 * left - 24 * MathF.Sin(part * MathF.PI), 0, 0));
    }, Ease.Linear);

    /// <summary>It rocks a little.</summary>
    public static readonly Timeline Hovering = new Timeline(4).Move("", 0, 4, (frame, part) =>
    {
        var (sin, cos) = MathF.SinCos(part * MathF.Tau);
        frame.LocalPosition = new(0.1f * sin, 0.12f * sin * cos, 0);
        frame.LocalRotation = Rotations.FromEuler(new(1.5f * sin, 0, 2 * sin * cos));
    }, Ease.Linear);

    /// <summary>Nose down, and away over the roofs.</summary>
    public static readonly Timeline Departure = new Timeline(2.5f).Move("", 0, 2.5f, (frame, part) =>
    {
        frame.LocalPosition = new Vector3(0, 9, 40) * (part * part);
        frame.LocalRotation = Rotations.FromEuler(new(24 * MathF.Sin(part * MathF.PI / 2), 0, 0));
    }, Ease.Linear);
}
