using Borvane.Engine;
using WQZ.Audio;

namespace Borvane.Tests;

/// <summary>Writes down the name of every sound that a client plays, made or not.</summary>
public sealed class HeardSounds
{
    private readonly HashSet<AudioSource> known = [];

    public HeardSounds(World client) => client.Drawing.Add(_ =>
    {
        var present = AudioManager.Instance.ActiveAudioSources;
        foreach (var source in present)
        {
            if (known.Add(source))
                Names.Add(source.Clip!.Name);
        }

        known.IntersectWith(present);
    });

    public List<string> Names { get; } = [];

    public int Count(string name) => Names.Count(heard => heard == name);
}
