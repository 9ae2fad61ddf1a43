using Borvane.Engine;

namespace WQZ.Audio;

/// <summary>Music for one part of the game: its clips follow each other without a gap, in a loop.</summary>
public sealed class MusicSet : DataAsset
{
    [Stored]
    [Range(0, 1)]
    public float Volume { get; private set; } = 1;

    /// <summary>Played once, before all others.</summary>
    [Stored]
    public AudioClip? IntroClip { get; private set; }

    [Stored]
    private List<AudioClip> clips = [];

    [Stored]
    public AudioMixerGroup MixerGroup { get; private set; } = null!;

    public IReadOnlyList<AudioClip> Clips => clips;
}
