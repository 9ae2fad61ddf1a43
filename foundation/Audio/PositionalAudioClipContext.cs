using Borvane.Engine;

namespace WQZ.Audio;

/// <summary>Plays a sound at a position in the world.</summary>
public sealed class PositionalAudioClipContext : AbstractAudioClipContext
{
    /// <summary>The distance in metres at which the sound becomes silent.</summary>
    [Stored]
    [Range(0, 200)]
    private float maxDistance;

    /// <summary>Volume over the distance, as a share of the maximum. Without a curve it falls as in the open.</summary>
    [Stored]
    private AnimationCurve? volumeCurve;

    /// <summary>From 0, equally loud everywhere, to 1, fully positional.</summary>
    [Stored]
    [Range(0, 1)]
    private float spatialBlend = 1;

    public PositionalAudioClipContext()
    {
    }

    public PositionalAudioClipContext(
        AudioClip? audioClip,
        AudioMixerGroup? audioMixerGroup,
        float delay,
        bool loop,
        float maxDistance,
        AnimationCurve? volumeCurve,
        float spatialBlend)
        : base(audioClip, audioMixerGroup, delay, loop)
    {
        this.maxDistance = maxDistance;
        this.volumeCurve = volumeCurve;
        this.spatialBlend = spatialBlend;
    }

    public float MaxDistance => maxDistance;

    public AnimationCurve? VolumeCurve => volumeCurve;

    public float SpatialBlend => spatialBlend;

    public override void ApplySettingsTo(AudioSource source)
    {
        base.ApplySettingsTo(source);
        source.Volume = 1;
        source.IsSpatial = true;
        source.SpatialBlend = spatialBlend;
        source.MaxDistance = maxDistance;
        source.RollOff = volumeCurve;
    }
}
