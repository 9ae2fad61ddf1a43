namespace WQZ.Audio;

/// <summary>How a recording sounds that is played somewhere in the world.</summary>
public sealed record PositionalAudioClipContext
{
    /// <summary>Metres from which it is still heard.</summary>
    public float MaxDistance { get; init; }

    /// <summary>From 0, heard as if it were in the player's head, to 1, heard from its place.</summary>
    public float SpatialBlend { get; init; } = 1;
}
