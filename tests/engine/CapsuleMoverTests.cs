using Borvane.Engine;

namespace Borvane.Tests.Engine;

public sealed class CapsuleMoverTests : IDisposable
{
    private const float Radius = 0.4f;
    private const float Step = 5f / 30;
    private readonly World world = new();

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_mover_slides_along_a_wall_at_the_remaining_speed()
    {
        Wall(new(0, 0, 2), new(40, 3, 0.2f), 0);
        var runner = Mover(new(-5, 0, 1));

        var before = runner.Position;
        for (var i = 0; i < 30; i++)
        {
            before = runner.Position;
            runner.Move(new Vector3(1, 0, 1) * Step);
        }

        Assert.Equal(Step, runner.Position.X - before.X, 0.0005f);
        Assert.Equal(1.9f - Radius, runner.Position.Z, 0.005f);
        Assert.Equal(0, runner.Position.Y);
    }

    [Fact]
    public void A_mover_runs_evenly_along_a_wall_of_many_pieces_and_around_its_end()
    {
        for (var i = 0; i < 20; i++)
            Wall(new(i * 0.5f, 0, 2), new(0.5f, 3, 0.2f + i % 2 * 0.01f), 0);

        var runner = Mover(new(0, 0, 1.4f));
        var slowest = float.MaxValue;
        while (runner.Position.X < 9)
        {
            var before = runner.Position;
            runner.Move(new Vector3(1, 0, 0.5f) * Step);
            slowest = MathF.Min(slowest, runner.Position.X - before.X);
        }

        Assert.True(slowest > Step * 0.8f, $"slowed down to {slowest / Step:P0}");
        for (var i = 0; i < 30; i++)
            runner.Move(new Vector3(0.4f, 0, 1) * Step);

        Assert.True(runner.Position.Z > 4, $"got stuck at the end of the wall at {runner.Position}");
    }

    [Theory]
    [InlineData(90)]
    [InlineData(40)]
    [InlineData(140)]
    public void A_mover_does_not_jitter_in_a_corner_and_can_leave_it(float angle)
    {
        var side = Vector3.Transform(Vector3.UnitX, Rotations.FromEuler(new(0, angle, 0)));
        Wall(new(5, 0, 0), new(10, 3, 0.2f), 0);
        Wall(side * 5, new(10, 3, 0.2f), angle);
        var inwards = -(Vector3.UnitX + side).Unit();
        var runner = Mover(inwards * -6);

        for (var i = 0; i < 120; i++)
            runner.Move(inwards * Step);

        var rest = runner.Position;
        for (var i = 0; i < 30; i++)
            runner.Move((inwards + new Vector3(0.01f * (i % 3), 0, 0)) * Step);

        Assert.True(Vector3.Distance(rest, runner.Position) < 0.01f, $"jitters from {rest} to {runner.Position}");
        runner.Move(inwards * -Step);
        Assert.Equal(Step, Vector3.Distance(rest, runner.Position), 0.01f);
    }

    [Fact]
    public void A_mover_never_passes_through_or_into_anything()
    {
        var random = new RandomSource(11);
        var boxes = new List<BoxShape>();
        for (var i = 0; i < 120; i++)
            boxes.Add(Wall(
                new(random.Range(-12f, 12f), 0, random.Range(-12f, 12f)),
                new(random.Range(0.02f, 4f), random.Range(0.1f, 3f), random.Range(0.02f, 1f)),
                random.Range(0f, 360f)));

        // A thin fence around everything.
        for (var i = 0; i < 4; i++)
            Wall(Vector3.Transform(new(0, 0, 14), Rotations.FromEuler(new(0, i * 90, 0))), new(28.1f, 1, 0.02f), i * 90);

        var movers = Enumerable.Range(0, 12).Select(_ => Mover(FreePlace(random, boxes))).ToArray();
        for (var i = 0; i < 6000; i++)
        {
            var mover = movers[i % movers.Length];
            var heading = Vector3.Transform(Vector3.UnitZ, Rotations.FromEuler(new(0, random.Range(0f, 360f), 0)));
            for (var step = 0; step < 5; step++)
            {
                mover.Move(heading * random.Range(0f, 3f));
                Assert.True(MathF.Max(MathF.Abs(mover.Position.X), MathF.Abs(mover.Position.Z)) < 14, $"got out to {mover.Position}");
                foreach (var box in boxes)
                    Assert.True(Gap(box, mover.Position) > Radius - 1e-4f, $"is in a wall at {mover.Position}");
            }
        }
    }

    [Fact]
    public void Movers_do_not_block_each_other_and_separate_in_small_steps()
    {
        var one = Mover(Vector3.Zero);
        var other = Mover(Vector3.Zero);
        other.Object.Add(new SphereShape { Radius = 1.5f });
        one.Move(new(0.3f, 0, 0));
        Assert.Equal(0.3f, one.Position.X, 0.0001f);
        one.Move(new(-0.3f, 0, 0));

        // Two movers at the same position separate too.
        for (var step = 0; step < 60; step++)
        {
            foreach (var mover in (CapsuleMover[])[one, other])
            {
                var aside = mover.GiveWay();
                Assert.InRange(aside.Length(), 0, 0.04f);
                mover.Move(aside);
            }
        }

        Assert.Equal(2 * Radius, Vector3.Distance(one.Position, other.Position), 0.02f);
    }

    [Fact]
    public void Movers_ignore_others_whose_collisions_are_turned_off()
    {
        var one = Mover(Vector3.Zero);
        var other = Mover(new(0.2f, 0, 0));
        other.CanBeMet = false;
        Assert.Equal(Vector3.Zero, one.GiveWay());

        other.CanBeMet = true;
        Assert.NotEqual(Vector3.Zero, one.GiveWay());
        one.Object.Layer = 21;
        world.Shapes.Layers.Set(21, 9, false);
        Assert.Equal(Vector3.Zero, one.GiveWay());
    }

    [Fact]
    public void Gravity_keeps_a_mover_on_the_ground_and_roofs_do_not_block_it()
    {
        Wall(new(2, 3.1f, 0), new(4, 2, 4), 0);
        Wall(new(0, -0.5f, 0), new(50, 1, 50), 0);
        var runner = Mover(new(-3, 0.5f, 0));

        for (var i = 0; i < 30; i++)
            runner.Move(new(Step, -9.81f / 30, 0));

        Assert.Equal(new Vector3(-3 + 30 * Step, 0, 0), runner.Position, (one, other) => Vector3.Distance(one, other) < 0.001f);
    }

    private static float Gap(BoxShape box, Vector3 point)
    {
        var local = box.Object.ToLocal(point with { Y = box.Object.Position.Y });
        return Vector3.Distance(local, Vector3.Clamp(local, -box.Size / 2, box.Size / 2));
    }

    private static Vector3 FreePlace(RandomSource random, List<BoxShape> boxes)
    {
        while (true)
        {
            var place = new Vector3(random.Range(-13f, 13f), 0, random.Range(-13f, 13f));
            if (boxes.TrueForAll(box => Gap(box, place) > Radius + 0.01f))
                return place;
        }
    }

    private BoxShape Wall(Vector3 position, Vector3 size, float yaw) => world.Run(() =>
    {
        var placed = new SceneObject("wall") { Position = position, Rotation = Rotations.FromEuler(new(0, yaw, 0)), Layer = 11 };
        return world.Place(placed).Add(new BoxShape { Size = size });
    });

    private CapsuleMover Mover(Vector3 position) => world.Run(() =>
    {
        var placed = new SceneObject("runner") { Position = position, Layer = 9 };
        return world.Place(placed).Add(new CapsuleMover { Radius = Radius, Height = 1.8f, Center = new(0, 0.9f, 0) });
    });
}
