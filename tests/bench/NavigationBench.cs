using System.Diagnostics;
using Borvane.Engine;

namespace Borvane.Bench;

/// <summary>Measures finding paths of 80 m through the village, and creating its navigation mesh.</summary>
public sealed class NavigationBench : Bench
{
    private const int Paths = 512;
    private const float Length = 80;

    public override string Name => "world";

    public override void Run(BenchOptions options)
    {
        using var world = new World();
        world.Run(() => _ = new Village(world));
        var area = new Bounds(new(-Village.HalfSize, 0, -Village.HalfSize), new(Village.HalfSize, 4, Village.HalfSize));
        NavigationMesh Build() => NavigationMesh.Build(world.Shapes, area, radius: 0.45f, height: 1.8f, 1 << 11);

        var builds = new Series();
        for (var i = 0; i < 9; i++)
        {
            var start = Stopwatch.GetTimestamp();
            Build();
            builds.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }

        Print("navigation.build_ms", builds.Median, atMost: 200);

        var mesh = Build();
        var random = new RandomSource(80);
        var ends = new (Vector3 From, Vector3 To)[Paths];
        for (var i = 0; i < Paths; i++)
            ends[i] = Ends(mesh, random);

        var path = new List<Vector3>(256);
        Print("navigation.path_us", Timing.Microseconds(Paths, i => mesh.FindPath(ends[i].From, ends[i].To, path)), atMost: 100);
    }

    private static (Vector3 From, Vector3 To) Ends(NavigationMesh mesh, RandomSource random)
    {
        while (true)
        {
            var from = new Vector3(random.Range(-55f, 55f), 0, random.Range(-55f, 55f));
            var to = from + Vector3.Transform(new(0, 0, Length), Rotations.FromEuler(new(0, random.Range(0f, 360f), 0)));
            if (MathF.Max(MathF.Abs(to.X), MathF.Abs(to.Z)) < 55 && mesh.NearestPoint(from, 0.1f, out _) && mesh.NearestPoint(to, 0.1f, out _))
                return (from, to);
        }
    }
}
