using Borvane.Engine;

namespace WQZ.Audio;

/// <summary>Plays one or more sounds for each request.</summary>
public interface IAudioPlayer
{
    /// <summary>Whether a sound that this player started still plays.</summary>
    bool IsPlaying { get; }

    void Play(Vector3 targetPosition = default);

    /// <param name="followObject">Whether the sound follows the object.</param>
    void Play(SceneObject targetTransform, bool followObject = false);

    void Stop();

    /// <summary>Returns a player of the same sounds, which doesn't share the sounds that play now.</summary>
    IAudioPlayer Copy();
}
