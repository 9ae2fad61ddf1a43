namespace Borvane.Game.Combat;

/// <summary>A shot that others may hear.</summary>
public sealed class NoiseEvent : GameplayEvent<NoiseEventContext>
{
    public void TriggerNoise(float noiseDurationModifier, float noiseRange, NoiseProfile noiseProfile, Vector3 sourcePosition, int sourceId) =>
        TriggerServer(new()
        {
            NoiseDurationModifier = noiseDurationModifier,
            NoiseRange = noiseRange,
            SourcePosition = sourcePosition,
            SourceId = sourceId,
            NoiseProfile = noiseProfile,
        });
}

public record struct NoiseEventContext
{
    /// <summary>The share by which the indicator on the screen stays longer.</summary>
    public float NoiseDurationModifier;

    /// <summary>Metres, measured horizontally.</summary>
    public float NoiseRange;

    public Vector3 SourcePosition;

    /// <summary>The shooter's object id.</summary>
    public int SourceId;

    public NoiseProfile? NoiseProfile;
}
