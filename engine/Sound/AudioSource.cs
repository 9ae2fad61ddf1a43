namespace Borvane.Engine;

/// <summary>Plays one sound at a time, from where its object is.</summary>
public sealed class AudioSource : Component
{
    private Voice? voice;

    public AudioClip? Clip { get; set; }

    public AudioMixerGroup? Group { get; set; }

    public float Volume { get; set; } = 1;

    public bool IsLoop { get; set; }

    /// <summary>Plays whenever it is switched on.</summary>
    public bool PlaysOnWake { get; set; }

    /// <summary>Seconds into the clip at which it starts.</summary>
    public double StartsFrom { get; set; }

    /// <summary>Seconds in which it comes, and in which it goes when it is stopped. Without them its first edge stays sharp.</summary>
    public float FadeIn { get; set; }

    /// <inheritdoc cref="FadeIn"/>
    public float FadeOut { get; set; }

    /// <summary>Whether it is heard from its place, and the village answers.</summary>
    public bool IsSpatial { get; set; }

    /// <summary>From 0, as loud from everywhere, to 1, heard from its place.</summary>
    public float SpatialBlend { get; set; }

    /// <summary>Metres from which it isn't heard any more.</summary>
    public float MaxDistance { get; set; } = 20;

    /// <summary>Loudness over the share of the largest distance. Without keys it is that of an open place.</summary>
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
