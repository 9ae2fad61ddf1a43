using System.Runtime.InteropServices;
using Borvane.Engine;
using Borvane.Sounds;

namespace Borvane.Tests;

/// <summary>Records the sound of a world in place of a sound card, in stereo with interleaved samples.</summary>
public sealed class SoundRecorder
{
    private readonly List<float> samples = [];
    private double due;

    public SoundRecorder(World world)
    {
        world.Sound.IsHeard = true;
        world.Drawing.Add(delta =>
        {
            due += delta * SoundStage.Rate;
            var frames = (int)due;
            due -= frames;
            var start = samples.Count;
            CollectionsMarshal.SetCount(samples, start + 2 * frames);
            world.Sound.Render(CollectionsMarshal.AsSpan(samples)[start..]);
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

    public ReadOnlySpan<float> Samples => CollectionsMarshal.AsSpan(samples);

    /// <summary>The loudest sample since the recording was last cleared.</summary>
    public float Peak
    {
        get
        {
            var peak = 0f;
            foreach (var sample in Samples)
                peak = MathF.Max(peak, MathF.Abs(sample));

            return peak;
        }
    }

    public void Clear() => samples.Clear();

    public void Save(string name) => WaveFile.Write(name, Samples);
}
