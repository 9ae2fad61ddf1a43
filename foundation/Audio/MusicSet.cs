using Borvane.Engine;

namespace WQZ.Audio;

/// <summary>Music for one part of the game: its clips follow each other without a gap, round and round.</summary>
public sealed class MusicSet : DataAsset
{
    [Stored]
    [Range(0, 1)]
    private float volume = 1;

    /// <summary>Played once, before all others.</summary>
    [Stored]
    private AudioClip? introClip;

    [Stored]
    private List<AudioClip> clips = [];

    [Stored]
    private AudioMixerGroup mixerGroup = null!;

    public AudioClip? IntroClip => introClip;

    public IReadOnlyList<AudioClip> Clips => clips;

    public float Volume => volume;

    public AudioMixerGroup MixerGroup => mixerGroup;
}
