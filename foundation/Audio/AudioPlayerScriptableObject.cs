using Borvane.Engine;

namespace WQZ.Audio;

/// <summary>A sound as its designer has set it up. Everything that refers to this asset shares its playing sounds.</summary>
public sealed class AudioPlayerScriptableObject : DataAsset, IAudioPlayer
{
    [Stored]
    private IAudioPlayer audioPlayer = null!;

    /// <summary>Whether requests are ignored while the sound plays.</summary>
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

    /// <summary>Returns a copy that can be stopped without stopping the sounds of others.</summary>
    public AudioPlayerScriptableObject Copy() => new() { audioPlayer = audioPlayer.Copy(), isTracked = isTracked };

    /// <summary>False on match servers, which run the same game rules without sound.</summary>
    private bool CanPlay => AudioManager.HasInstance && !(isTracked && IsPlaying);
}
