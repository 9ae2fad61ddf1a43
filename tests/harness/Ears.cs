using System.Runtime.InteropServices;
using Borvane.Engine;
using Borvane.Sounds;

namespace Borvane.Tests;

/// <summary>Records the sound of a world in place of a sound card, in stereo with interleaved samples.</summary>
public sealed class Ears
{
    private readonly List<float> heard = [];
    private double due;

    public Ears(World world)
    {
        world.Sound.IsHeard = true;
        world.Drawing.Add(delta =>
        {
            due += delta * SoundStage.Rate;
            var frames = (int)due;
            due -= frames;
            var start = heard.Count;
            CollectionsMarshal.SetCount(heard, start + 2 * frames);
            world.Sound.Render(CollectionsMarshal.AsSpan(heard)[start..]);
        });
    }

    /// <summary>All sounds of the game, which are generated on first use.</summary>
    public static SoundLibrary Sounds
    {
        get
        {
            SoundBook.All.Clips.AsParallel().ForAll(clip => clip.Make());
            return SoundBook.All;
        }
    }

    public ReadOnlySpan<float> Heard => CollectionsMarshal.AsSpan(heard);

    /// <summary>The loudest sample since the recording was last cleared.</summary>
    public float Peak
    {
        get
        {
            var peak = 0f;
            foreach (var sample in Heard)
                peak = MathF.Max(peak, MathF.Abs(sample));

            return peak;
        }
    }

    public void Forget() => heard.Clear();

    public void Save(string name) => WaveFile.Write(name, Heard);
}
