using Borvane.Engine;
using WQZ.Audio;

namespace Borvane.Tests;

/// <summary>Records the names of all sounds that a client plays, whether they have been generated or not.</summary>
public sealed class HeardSounds
{
    private readonly HashSet<(AudioSource Source, string Name)> known = [];

    public HeardSounds(World client) => client.Drawing.Add(_ =>
    {
        // A source may end one sound and start another one in the same frame.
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
