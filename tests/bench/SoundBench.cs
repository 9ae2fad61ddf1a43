using System.Diagnostics;
using Borvane.Client.Av;
using Borvane.Engine;
using Borvane.Sounds;
using Borvane.Tests;

namespace Borvane.Bench;

/// <summary>Measures the cost of sound: mixing, the start of the game, and the latency.</summary>
public sealed class SoundBench : Bench
{
    private const int Voices = 32;

    /// <summary>The number of samples that a sound card requests at once. It plays them while it requests the next.</summary>
    private const int Piece = 900;

    private const int Starts = 5;

    private static readonly double PieceMilliseconds = Piece * 1000.0 / SoundStage.Rate;

    public override string Name => "sound";

    public override void Run(BenchOptions options)
    {
        MeasureMaking();
        MeasureMix();
        MeasureLatency();
        MeasureStart();
    }

    /// <summary>Measures generating all sounds and music, which the game does in the background after its start.</summary>
    private void MeasureMaking()
    {
        var start = Stopwatch.GetTimestamp();
        var pauses = GC.GetTotalPauseDuration();
        foreach (var clip in SoundBook.All.Clips)
            clip.Make();

        Print("make.ms", Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        Print("make.pauses_ms", (GC.GetTotalPauseDuration() - pauses).TotalMilliseconds);
    }

    private void MeasureMix()
    {
        using var world = new World();
        world.Sound.IsHeard = true;
        world.Run(() => world.Place(new SceneObject("ear")).Add(new AudioListener()));
        var noise = new Random(1);
        var clip = Clip(_ => (short)noise.Next(-300, 300));
        for (var i = 0; i < Voices; i++)
            Place(world, clip, new(i % 8, 0, i / 8)).Play();

        var samples = new float[2 * Piece];
        var microseconds = Timing.Microseconds(calls: 200, _ => world.Sound.Render(samples));
        Print("mix.core_percent", microseconds / (PieceMilliseconds * 1000) * 100, atMost: 2);

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 1000; i++)
            world.Sound.Render(samples);

        Print("mix.allocated_bytes", GC.GetAllocatedBytesForCurrentThread() - before, atMost: 0);
    }

    /// <summary>
    /// Measures the time from the call that plays a sound until its first sample is heard, with a card that requests samples
    /// regularly.
    /// </summary>
    private void MeasureLatency()
    {
        const int Clicks = 100;
        using var world = new World();
        world.Sound.IsHeard = true;
        var source = Place(world, Clip(_ => 9000), default);
        var chance = new Random(1);
        var waits = new Series();
        var samples = new float[2 * Piece];
        for (var i = 0; i < Clicks; i++)
        {
            // The sound starts at a random time between two requests.
            var until = chance.NextDouble() * PieceMilliseconds;
            source.Play();
            var start = Stopwatch.GetTimestamp();
            world.Sound.Render(samples);
            var mixing = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            var first = Array.FindIndex(samples, sample => sample != 0) / 2;
            waits.Add(until + mixing + PieceMilliseconds + first * 1000.0 / SoundStage.Rate);
            source.Stop();
            for (var quiet = 0; quiet < 80; quiet++)
                world.Sound.Render(samples);
        }

        Print("latency.ms", waits.Percentile(95), atMost: 50);
    }

    /// <summary>Starts the game with and without sound in turn, as the speed of a machine varies over time.</summary>
    private void MeasureStart()
    {
        using var screen = new VirtualScreen();
        screen.Open();
        if (screen.Missing is { } missing)
        {
            Console.Error.WriteLine($"start.added_ms is skipped. {missing}");
            return;
        }

        // The first start may have to build the game.
        StartBench.Start();
        var silent = new Series();
        var heard = new Series();
        for (var i = 0; i < Starts; i++)
        {
            silent.Add(StartBench.Start(ClientAudio.SilentOption));
            heard.Add(StartBench.Start());
        }

        Print("start.added_ms", heard.Median - silent.Median, atMost: 200);
    }

    private static AudioClip Clip(Func<int, short> sample)
    {
        var clip = new AudioClip("bench", 2, _ => new([.. Enumerable.Range(0, 2 * SoundStage.Rate).Select(sample)]));
        clip.Make();
        return clip;
    }

    private static AudioSource Place(World world, AudioClip clip, Vector3 place) => world.Run(() =>
        world.Place(new SceneObject("source") { LocalPosition = place })
            .Add(new AudioSource { Clip = clip, IsLoop = true, IsSpatial = true, SpatialBlend = 1 }));
}
