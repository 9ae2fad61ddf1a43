using Borvane.Engine;
using WQZ.Utility;

namespace WQZ.Audio;

/// <summary>Plays the sounds of a client, and manages the volume of each sound group.</summary>
public sealed partial class AudioManager : Singleton<AudioManager>
{
    private const float MUTED_VOLUME = AudioUtilities.DEFAULT_MUTED_VOLUME;
    private const string VolumeParameter = "vol_";

    private static readonly Template AudioSourcePrototype = new("audio_source_prototype", source => source.Add(new AudioSource()));

    private readonly List<AudioSource> activeAudioSources = [];
    private readonly Stack<AudioSource> audioSourcePool = [];

    /// <summary>The mixer whose groups it manages; by default the one that the content calls "mixer".</summary>
    public AudioMixer? AudioMixer { get; init; }

    /// <summary>The number of sources that are created at the start.</summary>
    public int InitialPoolSize { get; init; } = 10;

    /// <summary>Seconds until a source returns to the pool after its sound has ended.</summary>
    public float SfxDestroyDelay { get; init; } = 0.5f;

    /// <summary>All sources that are in use.</summary>
    public IReadOnlyList<AudioSource> ActiveAudioSources => activeAudioSources;

    /// <summary>Plays a sound somewhere in the world, unless its group is muted.</summary>
    public ActiveAudioContext PlayAudio(IAudioClipContext context, Vector3 targetPosition = default) => Play(context, targetPosition, null);

    /// <param name="followTransform">Whether the sound follows the object.</param>
    public ActiveAudioContext PlayAudio(IAudioClipContext context, SceneObject targetTransform, bool followTransform = false) =>
        Play(context, targetTransform.Position, followTransform ? targetTransform : null);

    public IReadOnlyList<ActiveAudioContext> PlayAudio(IEnumerable<IAudioClipContext> contexts, Vector3 targetPosition = default) =>
        [.. contexts.Select(context => PlayAudio(context, targetPosition))];

    public IReadOnlyList<ActiveAudioContext> PlayAudio(IEnumerable<IAudioClipContext> contexts, SceneObject targetTransform, bool followTransform) =>
        [.. contexts.Select(context => PlayAudio(context, targetTransform, followTransform))];

    /// <summary>Returns a source that is ready to play, or null when the group is muted.</summary>
    public AudioSource? GetAudioSource(IAudioClipContext context, Vector3 position)
    {
        if (IsMuted(context.AudioMixerGroup))
            return null;

        if (!audioSourcePool.TryPop(out var source) || source.IsDestroyed)
            source = MakeSource();

        activeAudioSources.Add(source);
        context.ApplySettingsTo(source);
        source.Position = position;
        return source;
    }

    protected override void Init()
    {
        BuildGroups(AudioMixer ?? (World.Assets.TryGet<AudioMixer>("mixer", out var mixer) ? mixer : new AudioMixer()));
        for (var i = 0; i < InitialPoolSize; i++)
            audioSourcePool.Push(MakeSource());
    }

    private ActiveAudioContext Play(IAudioClipContext context, Vector3 position, SceneObject? followed)
    {
        var active = ActiveAudioContext.From(GetAudioSource(context, position), context.Delay);
        active.Play(followed);
        return active;
    }

    private AudioSource MakeSource()
    {
        var source = AudioSourcePrototype.Make();
        source.SetParent(Object, ParentMode.KeepLocal);
        return source.Get<AudioSource>()!;
    }

    private void TakeBack(AudioSource source)
    {
        if (activeAudioSources.Remove(source))
            audioSourcePool.Push(source);
        else
            source.Object.Destroy();
    }
}
