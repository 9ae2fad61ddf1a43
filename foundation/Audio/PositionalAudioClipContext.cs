using Borvane.Engine;

namespace WQZ.Audio;

/// <summary>Heard from a place in the world.</summary>
public sealed class PositionalAudioClipContext : AbstractAudioClipContext
{
    /// <summary>Metres from which it isn't heard any more.</summary>
    [Stored]
    [Range(0, 200)]
    private float maxDistance;

    /// <summary>Loudness over the share of that distance. Without one it falls as in the open.</summary>
    [Stored]
    private AnimationCurve? volumeCurve;

    /// <summary>From 0, as loud from everywhere, to 1, heard from its place.</summary>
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
