namespace Borvane.Engine;

/// <summary>The light of a place: sun, sky and haze. Colours are linear light: 1 is full, more is brighter.</summary>
public sealed record Daylight
{
    /// <summary>From the ground towards the sun.</summary>
    public Vector3 SunDirection { get; init; } = Vector3.Normalize(new(-0.55f, 0.8f, -0.38f));

    public Vector3 Sun { get; init; } = new(2.45f, 2.0f, 1.42f);

    public Vector3 Sky { get; init; } = new(0.36f, 0.45f, 0.62f);

    /// <summary>The light that the ground reflects upwards.</summary>
    public Vector3 Bounce { get; init; } = new(0.30f, 0.25f, 0.16f);

    /// <summary>The colour that distant things fade into.</summary>
    public Vector3 Haze { get; init; } = new(0.42f, 0.64f, 0.98f);

    /// <summary>The sky straight above.</summary>
    public Vector3 Zenith { get; init; } = new(0.10f, 0.27f, 0.72f);

    public float HazeStart { get; init; } = 45;

    public float HazeLength { get; init; } = 160;

    /// <summary>How far leaves swing in the wind, in metres.</summary>
    public float Wind { get; init; } = 0.06f;
}
