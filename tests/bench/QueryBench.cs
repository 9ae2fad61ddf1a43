using Borvane.Engine;

namespace Borvane.Bench;

/// <summary>Rays, sphere casts and overlaps over 20 m through the village, among 20 running characters.</summary>
public static class QueryBench
{
    private const int Questions = 4096;
    private const float Length = 20;
    private const int Mask = (1 << 11) | (1 << 9);

    public static void Run()
    {
        using var world = new World();
        world.Run(() => Ask(world));
    }

    private static void Ask(World world)
    {
        _ = new Village(world);
        var random = new RandomSource(20);
        var runners = Enumerable.Range(0, 20).Select(i => Runner(world, i)).ToArray();
        var origins = new Vector3[Questions];
        var directions = new Vector3[Questions];
        for (var i = 0; i < Questions; i++)
        {
            origins[i] = new(random.Range(-50f, 50f), 1.2f, random.Range(-50f, 50f));
            directions[i] = Vector3.Transform(Vector3.UnitZ, Rotations.FromEuler(new(0, random.Range(0f, 360f), 0)));
        }

        // Every hundredth question comes in a new tick, in which everybody has moved.
        void Tick(int i)
        {
            if (i % 100 != 0)
                return;

            foreach (var runner in runners)
                runner.Position += runner.Forward * (i / 100 % 2 == 0 ? 0.2f : -0.2f);
        }

        var shapes = world.Shapes;
        var hits = 0;
        for (var i = 0; i < Questions; i++)
            hits += shapes.Raycast(origins[i], directions[i], Length, Mask, out _) ? 1 : 0;

        Measure.Print("query.hit_share", hits / (double)Questions);
        Measure.Print("query.ray_us", Measure.MicrosecondsWithoutGarbage(Questions, i =>
        {
            Tick(i);
            shapes.Raycast(origins[i], directions[i], Length, Mask, out _);
        }));
        Measure.Print("query.sphere_us", Measure.MicrosecondsWithoutGarbage(Questions, i =>
        {
            Tick(i);
            shapes.SphereCast(origins[i], directions[i], 0.15f, Length, Mask, out _, runners[i % 20]);
        }));

        var found = new List<Shape>(256);
        Measure.Print("query.overlap_us", Measure.MicrosecondsWithoutGarbage(Questions, i =>
        {
            Tick(i);
            found.Clear();
            shapes.Overlap(origins[i], 3, Mask, found);
        }));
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
