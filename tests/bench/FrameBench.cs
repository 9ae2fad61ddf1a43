using System.Diagnostics;
using Borvane.Engine;

namespace Borvane.Bench;

/// <summary>Measures the cost of a frame with 2,000 objects, 500 of them moving.</summary>
public sealed class FrameBench : Bench
{
    private const int Objects = 2000;
    private const int MovingEvery = 4;
    private const int Frames = 2000;

    public override string Name => "world";

    public override void Run(BenchOptions options)
    {
        using var world = new World();
        world.Run(() =>
        {
            for (var i = 0; i < Objects; i++)
            {
                var placed = world.Place(new SceneObject("thing") { LocalPosition = new(i % 50, 0, i / 50) });
                if (i % MovingEvery == 0)
                    placed.Add(new Circling { Phase = i });
            }
        });
        for (var warmUp = Stopwatch.StartNew(); warmUp.ElapsedMilliseconds < 400;)
            world.Step(1 / 60.0);

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var frame = 0; frame < Frames; frame++)
            world.Step(1 / 60.0);

        var allocated = GC.GetAllocatedBytesForCurrentThread() - before;
        var times = new Series();
        for (var frame = 0; frame < Frames; frame++)
        {
            var start = Stopwatch.GetTimestamp();
            world.Step(1 / 60.0);
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }

        Print("frame.objects_ms", times.Median, atMost: 0.2);
        Print("frame.allocated_bytes", allocated / (double)Frames, atMost: 0);
    }

    private sealed class Circling : Component
    {
        public required float Phase { get; init; }

        protected override void Update()
        {
            var (sin, cos) = MathF.SinCos(Phase + (float)World.Clock.Time);
            Position += new Vector3(sin, 0, cos) * World.Clock.Delta;
        }
    }
}
