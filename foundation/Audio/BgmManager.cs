using Borvane.Engine;
using WQZ.Utility;

namespace WQZ.Audio;

/// <summary>
/// Plays one set of music at a time. Two sources alternate: while one plays, the other is scheduled to follow it without a gap.
/// </summary>
public sealed class BgmManager : Singleton<BgmManager>
{
    private const int NUM_AUDIO_SOURCES = 2;

    /// <summary>Seconds before the end of a clip at which the next one is scheduled.</summary>
    private const double BUFFER_TIME = 1;

    /// <summary>Seconds until the first clip begins, so that it too is scheduled to the sample.</summary>
    private const double Lead = 0.05;

    /// <summary>
    /// Seconds in which the first clip fades in. It may be any clip of the set, and each begins with notes that ring from the one
    /// before.
    /// </summary>
    private const float FadeIn = 0.03f;

    private const float FadeOut = 0.4f;

    private readonly AudioSource[] audioSources = new AudioSource[NUM_AUDIO_SOURCES];
    private MusicSet? activeMusicSet;
    private bool isRunning;
    private int currentBgmIndex;
    private int nextAudioSourceIndex;
    private double nextEventTime;

    public IReadOnlyList<MusicSet> MenuBgmSets { get; init; } = [];

    public IReadOnlyList<MusicSet> MatchmakingBgmSets { get; init; } = [];

    public IReadOnlyList<MusicSet> MatchBgmSets { get; init; } = [];

    public IReadOnlyList<MusicSet> GuidedFtueBgmSets { get; init; } = [];

    public void PlayMenuMusic() => Play(MenuBgmSets);

    public void PlayMatchmakingMusic() => Play(MatchmakingBgmSets);

    public void PlayMatchMusic() => Play(MatchBgmSets);

    public void PlayGuidedFtueMusic() => Play(GuidedFtueBgmSets);

    /// <summary>Keeps playing the current set if it is one of these. Otherwise starts a random one of them.</summary>
    public void Play(IReadOnlyList<MusicSet> musicSetList)
    {
        if (musicSetList.Count > 0 && (activeMusicSet is null || !musicSetList.Contains(activeMusicSet)))
            Play(musicSetList[World.Sound.Chance.Range(0, musicSetList.Count)]);
    }

    /// <summary>Starts a set, or waits while its group is muted or its music is still being generated.</summary>
    public void Play(MusicSet musicSet)
    {
        if (musicSet.IntroClip is null && musicSet.Clips.Count == 0)
        {
            Log.Warning($"Music set {musicSet} has no clips!");
            return;
        }

        Stop();
        activeMusicSet = musicSet;
        if (AudioManager.Instance.IsMuted(musicSet.MixerGroup))
            return;

        currentBgmIndex = World.Sound.Chance.Range(0, musicSet.Clips.Count);
        var first = musicSet.IntroClip ?? musicSet.Clips[currentBgmIndex];
        if (!first.IsMade)
            return;

        nextAudioSourceIndex = 0;
        nextEventTime = World.Sound.Time + Lead;
        Schedule(first, FadeIn);
        isRunning = true;
    }

    public void Stop(bool clearActiveMusic = false)
    {
        isRunning = false;
        nextEventTime = 0;
        foreach (var source in audioSources)
            source.Stop();

        if (clearActiveMusic)
            activeMusicSet = null;
    }

    public bool IsPlaying(MusicSet? musicSet) => isRunning && musicSet is not null && musicSet == activeMusicSet;

    protected override void Init()
    {
        for (var i = 0; i < NUM_AUDIO_SOURCES; i++)
            audioSources[i] = Object.Add(new AudioSource { FadeOut = FadeOut });
    }

    protected override void Update()
    {
        if (activeMusicSet is null)
            return;

        if (AudioManager.Instance.IsMuted(activeMusicSet.MixerGroup))
        {
            Stop();
            return;
        }

        if (!isRunning)
            Play(activeMusicSet);

        if (isRunning && activeMusicSet.Clips.Count > 0 && World.Sound.Time > nextEventTime - BUFFER_TIME)
            ScheduleNext(activeMusicSet.Clips);
    }

    private void ScheduleNext(IReadOnlyList<AudioClip> clips)
    {
        var next = (currentBgmIndex + 1) % clips.Count;
        if (!clips[next].IsMade)
            return;

        currentBgmIndex = next;
        Schedule(clips[next], fadeIn: 0);
    }

    private void Schedule(AudioClip clip, float fadeIn)
    {
        var source = audioSources[nextAudioSourceIndex];
        nextAudioSourceIndex = (nextAudioSourceIndex + 1) % NUM_AUDIO_SOURCES;
        source.Clip = clip;
        source.Volume = activeMusicSet!.Volume;
        source.Group = activeMusicSet.MixerGroup;
        source.FadeIn = fadeIn;
        source.PlayScheduled(nextEventTime);
        nextEventTime += clip.Length;
    }
}
