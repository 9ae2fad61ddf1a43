using Borvane.Game.Match.Maps;
using WQZ.Audio;

namespace Borvane.Client.Av;

/// <summary>Plays the sound of every fountain on the map.</summary>
public sealed class Fountains : Component
{
    private readonly List<AudioPlayerScriptableObject> playing = [];

    public required AudioPlayerScriptableObject Sound { get; init; }

    protected override void Started()
    {
        foreach (var piece in Object.Scene!.Objects.Where(piece => piece.Name == nameof(Fountain)))
        {
            var water = Sound.Copy();
            water.Play(piece.Position);
            playing.Add(water);
        }
    }

    protected override void Destroyed() => playing.ForEach(water => water.Stop());
}
