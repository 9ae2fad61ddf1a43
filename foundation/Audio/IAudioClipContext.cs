using Borvane.Engine;

namespace WQZ.Audio;

/// <summary>How one sound is played.</summary>
public interface IAudioClipContext
{
    AudioClip? AudioClip { get; }

    AudioMixerGroup? AudioMixerGroup { get; }

    /// <summary>Seconds between the request and the sound.</summary>
    float Delay { get; }

    void ApplySettingsTo(AudioSource source);
}

public abstract class AbstractAudioClipContext : IAudioClipContext
{
    [Stored]
    private AudioClip? audioClip;

    [Stored]
    private AudioMixerGroup? audioMixerGroup;

    [Stored]
    [Range(0, 60)]
    private float delay;

    [Stored]
    private bool loop;

    protected AbstractAudioClipContext()
    {
    }

    protected AbstractAudioClipContext(AudioClip? audioClip, AudioMixerGroup? audioMixerGroup, float delay, bool loop)
    {
        this.audioClip = audioClip;
        this.audioMixerGroup = audioMixerGroup;
        this.delay = delay;
        this.loop = loop;
    }

    public AudioClip? AudioClip => audioClip;

    public AudioMixerGroup? AudioMixerGroup => audioMixerGroup;

    public float Delay => delay;

    public bool Loop => loop;

    public virtual void ApplySettingsTo(AudioSource source)
    {
        source.PlaysOnWake = false;
        source.StartsFrom = 0;
        source.Clip = audioClip;
        source.Group = audioMixerGroup;
        source.IsLoop = loop;
    }
}
