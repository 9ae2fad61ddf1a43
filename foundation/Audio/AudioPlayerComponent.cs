using Borvane.Engine;

namespace WQZ.Audio;

/// <summary>A sound that belongs to an object of a scene.</summary>
public sealed class AudioPlayerComponent : Component, IAudioPlayer
{
    public required IAudioPlayer AudioPlayer { get; init; }

    /// <summary>Whether requests are ignored while the sound plays.</summary>
    public bool IsTracked { get; init; }

    public bool IsPlaying => AudioPlayer.IsPlaying;

    public void Play(Vector3 targetPosition = default)
    {
        if (!IsTracked || !IsPlaying)
            AudioPlayer.Play(targetPosition);
    }

    public void Play(SceneObject targetTransform, bool followObject = false)
    {
        if (!IsTracked || !IsPlaying)
            AudioPlayer.Play(targetTransform, followObject);
    }

    public void Stop() => AudioPlayer.Stop();

    public IAudioPlayer Copy() => AudioPlayer.Copy();
}
