using Borvane.Engine;

namespace WQZ.Audio;

/// <summary>A sound as its designer has set it up. All who name it share what it plays.</summary>
public sealed class AudioPlayerScriptableObject : DataAsset, IAudioPlayer
{
    [Stored]
    private IAudioPlayer audioPlayer = null!;

    /// <summary>It isn't begun anew while it plays.</summary>
    [Stored]
    private bool isTracked;

    public bool IsPlaying => audioPlayer.IsPlaying;

    public void Play(Vector3 targetPosition = default)
    {
        if (CanPlay)
            audioPlayer.Play(targetPosition);
    }

    public void Play(SceneObject targetTransform, bool followObject = false)
    {
        if (CanPlay)
            audioPlayer.Play(targetTransform, followObject);
    }

    public void Stop() => audioPlayer.Stop();

    IAudioPlayer IAudioPlayer.Copy() => Copy();

    /// <summary>The same for somebody who stops it without silencing others.</summary>
    public AudioPlayerScriptableObject Copy() => new() { audioPlayer = audioPlayer.Copy(), isTracked = isTracked };

    /// <summary>Rules of the game run on match servers too, where nobody listens.</summary>
    private bool CanPlay => AudioManager.HasInstance && !(isTracked && IsPlaying);
}
