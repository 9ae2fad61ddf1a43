using Borvane.Engine;

namespace WQZ.Audio;

/// <summary>Says which sounds a request plays.</summary>
public interface IAudioPlayer
{
    /// <summary>Something that it started is still to be heard.</summary>
    bool IsPlaying { get; }

    void Play(Vector3 targetPosition = default);

    /// <param name="followObject">The sound goes where the object goes.</param>
    void Play(SceneObject targetTransform, bool followObject = false);

    void Stop();

    /// <summary>One that plays the same and knows nothing of what this one started.</summary>
    IAudioPlayer Copy();
}
