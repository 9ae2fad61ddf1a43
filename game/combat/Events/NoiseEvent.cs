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
    /// <summary>Lengthens the sign on the screen by this share.</summary>
    public float NoiseDurationModifier;

    /// <summary>Metres on the ground.</summary>
    public float NoiseRange;

    public Vector3 SourcePosition;

    /// <summary>The shooter's object id.</summary>
    public int SourceId;

    public NoiseProfile? NoiseProfile;
}
