using Borvane.Engine;

namespace WQZ.Audio;

/// <summary>Plays several players at once.</summary>
public class AudioPlayerGroup : IAudioPlayer
{
    [Stored]
    private IAudioPlayer[] audioPlayers = [];

    public bool IsPlaying => audioPlayers.Any(player => player.IsPlaying);

    public void Play(Vector3 targetPosition = default)
    {
        foreach (var player in Choose(audioPlayers))
            player.Play(targetPosition);
    }

    public void Play(SceneObject targetTransform, bool followObject = false)
    {
        foreach (var player in Choose(audioPlayers))
            player.Play(targetTransform, followObject);
    }

    public void Stop()
    {
        foreach (var player in audioPlayers)
            player.Stop();
    }

    public IAudioPlayer Copy()
    {
        var copy = (AudioPlayerGroup)MemberwiseClone();
        copy.audioPlayers = [.. audioPlayers.Select(player => player.Copy())];
        return copy;
    }

    protected virtual IReadOnlyList<IAudioPlayer> Choose(IReadOnlyList<IAudioPlayer> players) => players;
}

/// <summary>Plays one of several players, each equally likely, and stops the one before.</summary>
public sealed class RandomAudioPlayerGroup : AudioPlayerGroup
{
    protected override IReadOnlyList<IAudioPlayer> Choose(IReadOnlyList<IAudioPlayer> players)
    {
        Stop();
        return players.Count == 0 ? [] : [players[World.Current.Sound.Chance.Range(0, players.Count)]];
    }
}
