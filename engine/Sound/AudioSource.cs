namespace Borvane.Engine;

/// <summary>Plays one sound at a time, at the position of its object.</summary>
public sealed class AudioSource : Component
{
    private Voice? voice;

    public AudioClip? Clip { get; set; }

    public AudioMixerGroup? Group { get; set; }

    public float Volume { get; set; } = 1;

    public bool IsLoop { get; set; }

    /// <summary>Whether it plays whenever it is enabled.</summary>
    public bool PlaysOnWake { get; set; }

    /// <summary>Seconds into the clip at which it starts.</summary>
    public double StartsFrom { get; set; }

    /// <summary>Seconds of the fade when it starts or is stopped. Without a fade-in, the sound's attack stays sharp.</summary>
    public float FadeIn { get; set; }

    /// <inheritdoc cref="FadeIn"/>
    public float FadeOut { get; set; }

    /// <summary>Whether it is heard from its position, with reverb.</summary>
    public bool IsSpatial { get; set; }

    /// <summary>From 0, equally loud everywhere, to 1, heard from its position.</summary>
    public float SpatialBlend { get; set; }

    /// <summary>Metres beyond which it isn't heard any more.</summary>
    public float MaxDistance { get; set; } = 20;

    /// <summary>Volume by distance, in shares of <see cref="MaxDistance"/>. Without keys it fades as in the open.</summary>
    public AnimationCurve? RollOff { get; set; }

    public bool IsPlaying => voice is { IsOver: false };

    public void Play() => Start(Voice.Now);

    public void PlayDelayed(float seconds) => PlayScheduled(World.Sound.Time + seconds);

    /// <summary>Starts at a moment of <see cref="SoundStage.Time"/>, exactly to the sample.</summary>
    public void PlayScheduled(double time) => Start((long)Math.Round(time * SoundStage.Rate));

    public void Stop()
    {
        voice?.Release(FadeOut);
        voice = null;
    }

    protected override void Enabled()
    {
        if (PlaysOnWake)
            Play();
    }

    protected override void Disabled() => Stop();

    private void Start(long at)
    {
        Stop();
        voice = World.Sound.Play(this, at);
    }
}
