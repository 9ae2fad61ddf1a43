using Borvane.Engine;

namespace WQZ.Audio;

/// <summary>
/// Plays sounds by their contexts. A new request stops a loop, but lets other sounds play to their end: many characters share one
/// player, and would cut off each other's steps.
/// </summary>
public abstract class AudioClipContextPlayer : IAudioPlayer
{
    private IReadOnlyList<AudioManager.ActiveAudioContext> activeAudioContexts = [];

    public bool IsPlaying
    {
        get
        {
            foreach (var context in activeAudioContexts)
            {
                if (context.IsActive)
                    return true;
            }

            return false;
        }
    }

    public void Play(Vector3 targetPosition = default)
    {
        StopLoops();
        activeAudioContexts = AudioManager.Instance.PlayAudio(Choose(), targetPosition);
    }

    public void Play(SceneObject targetTransform, bool followObject = false)
    {
        StopLoops();
        activeAudioContexts = AudioManager.Instance.PlayAudio(Choose(), targetTransform, followObject);
    }

    public void Stop()
    {
        foreach (var context in activeAudioContexts)
            context.Stop();

        activeAudioContexts = [];
    }

    public IAudioPlayer Copy()
    {
        var copy = (AudioClipContextPlayer)MemberwiseClone();
        copy.activeAudioContexts = [];
        return copy;
    }

    protected abstract IReadOnlyList<IAudioClipContext> Choose();

    private void StopLoops()
    {
        foreach (var context in activeAudioContexts)
        {
            if (context.AudioSource?.IsLoop == true)
                context.Stop();
        }
    }
}

public sealed class SingleAudioClipContextPlayer : AudioClipContextPlayer
{
    [Stored]
    private IAudioClipContext audioClipContext = null!;

    protected override IReadOnlyList<IAudioClipContext> Choose() => [audioClipContext];
}

/// <summary>Plays one of several sounds, each equally likely.</summary>
public sealed class RandomAudioClipContextPlayer : AudioClipContextPlayer
{
    [Stored]
    private IAudioClipContext[] audioClipContexts = [];

    protected override IReadOnlyList<IAudioClipContext> Choose() =>
        audioClipContexts.Length == 0 ? [] : [audioClipContexts[World.Current.Sound.Chance.Range(0, audioClipContexts.Length)]];
}

/// <summary>Plays several sounds at once.</summary>
public sealed class MultipleAudioClipContextPlayer : AudioClipContextPlayer
{
    [Stored]
    private IAudioClipContext[] audioClipContexts = [];

    protected override IReadOnlyList<IAudioClipContext> Choose() => audioClipContexts;
}
