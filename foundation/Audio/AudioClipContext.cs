using Borvane.Engine;

namespace WQZ.Audio;

/// <summary>Plays a sound without a position: interface, announcements, music.</summary>
public sealed class AudioClipContext : AbstractAudioClipContext
{
    [Stored]
    [Range(0, 1)]
    private float volume = 1;

    public AudioClipContext()
    {
    }

    public AudioClipContext(AudioClip? audioClip, AudioMixerGroup? audioMixerGroup, float delay, bool loop, float volume)
        : base(audioClip, audioMixerGroup, delay, loop) => this.volume = volume;

    public override void ApplySettingsTo(AudioSource source)
    {
        base.ApplySettingsTo(source);
        source.Volume = volume;
        source.IsSpatial = false;
        source.SpatialBlend = 0;
    }
}
