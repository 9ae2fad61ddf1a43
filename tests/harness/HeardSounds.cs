using Borvane.Engine;
using WQZ.Audio;

namespace Borvane.Tests;

/// <summary>Writes down the name of every sound that a client plays, made or not.</summary>
public sealed class HeardSounds
{
    private readonly HashSet<(AudioSource Source, string Name)> known = [];

    public HeardSounds(World client) => client.Drawing.Add(_ =>
    {
        // One that ends may play something else in the same frame.
        var present = AudioManager.Instance.ActiveAudioSources.Select(source => (source, source.Clip!.Name)).ToArray();
        foreach (var playing in present)
        {
            if (known.Add(playing))
                Names.Add(playing.Name);
        }

        known.IntersectWith(present);
    });

    public List<string> Names { get; } = [];

    public int Count(string name) => Names.Count(heard => heard == name);
}
