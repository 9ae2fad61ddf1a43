using Borvane.Engine;

namespace Borvane.Bench;

/// <summary>Measures raycasts, sphere casts and overlap queries over 20 m in the village, among 20 running characters.</summary>
public sealed class QueryBench : Bench
{
    private const int Queries = 4096;
    private const float Length = 20;
    private const double AtMost = 0.4;
    private const int Mask = (1 << 11) | (1 << 9);

    public override string Name => "world";

    public override void Run(BenchOptions options)
    {
        using var world = new World();
        world.Run(() => RunQueries(world));
    }

    private void RunQueries(World world)
    {
        _ = new Village(world);
        var random = new RandomSource(20);
        var runners = Enumerable.Range(0, 20).Select(i => Runner(world, i)).ToArray();
        var origins = new Vector3[Queries];
        var directions = new Vector3[Queries];
        for (var i = 0; i < Queries; i++)
        {
            origins[i] = new(random.Range(-50f, 50f), 1.2f, random.Range(-50f, 50f));
            directions[i] = Vector3.Transform(Vector3.UnitZ, Rotations.FromEuler(new(0, random.Range(0f, 360f), 0)));
        }

        // Every hundred queries a new tick begins, in which all characters have moved.
        void Tick(int i)
        {
            if (i % 100 != 0)
                return;

            foreach (var runner in runners)
                runner.Position += runner.Forward * (i / 100 % 2 == 0 ? 0.2f : -0.2f);
        }

        var shapes = world.Shapes;
        var hits = 0;
        for (var i = 0; i < Queries; i++)
            hits += shapes.Raycast(origins[i], directions[i], Length, Mask, out _) ? 1 : 0;

        Print("query.hit_share", hits / (double)Queries);
        Print("query.ray_us", Timing.Microseconds(Queries, i =>
        {
            Tick(i);
            shapes.Raycast(origins[i], directions[i], Length, Mask, out _);
        }), AtMost);
        Print("query.sphere_us", Timing.Microseconds(Queries, i =>
        {
            Tick(i);
            shapes.SphereCast(origins[i], directions[i], 0.15f, Length, Mask, out _, runners[i % 20]);
        }), AtMost);

        var found = new List<Shape>(256);
        Print("query.overlap_us", Timing.Microseconds(Queries, i =>
        {
            Tick(i);
            found.Clear();
            shapes.Overlap(origins[i], 3, Mask, found);
        }), AtMost);
    }

    private static SceneObject Runner(World world, int number)
    {
        var runner = new SceneObject("runner")
        {
            Layer = 9,
            Position = new(number % 5 * 20 - 40, 0, number / 5 * 20 - 30),
            Rotation = Rotations.FromEuler(new(0, number * 77, 0)),
        };
        runner.Add(new CapsuleMover { Radius = 0.4f, Height = 1.8f, Center = new(0, 0.9f, 0) });
        runner.Add(new CapsuleShape { Radius = 0.4f, Height = 1.8f, Center = new(0, 0.9f, 0) });
        return world.Place(runner);
    }
}
