using Borvane.Engine;

namespace Borvane.Tests.Engine;

public sealed class TriggerTests : IDisposable
{
    private readonly World world = new();
    private readonly List<string> events = [];

    public void Dispose() => world.Dispose();

    [Fact]
    public void Both_objects_are_notified_once_of_entering_and_leaving_and_each_tick_of_staying()
    {
        Place("bush", Vector3.Zero, new SphereShape { IsTrigger = true, Radius = 2 });
        var runner = Place("runner", new(9, 0, 0), new CapsuleMover());
        // Hit boxes and walls don't activate triggers.
        runner.Add(new SphereShape());
        Place("wall", Vector3.Zero, new BoxShape());

        Assert.Equal([], Tick());
        runner.Position = Vector3.Zero;
        Assert.Equal(["bush: runner entered", "runner: bush entered"], Tick());
        Assert.Equal(["bush: runner stayed", "runner: bush stayed"], Tick());

        // A character that is moved for a query in the past, and moved back, doesn't leave the trigger.
        runner.Position = new(9, 0, 0);
        world.Shapes.Raycast(Vector3.Zero, Vector3.UnitX, 5, -1, out _);
        runner.Position = new(0.1f, 0, 0);
        Assert.Equal(["bush: runner stayed", "runner: bush stayed"], Tick());

        runner.Position = new(9, 0, 0);
        Assert.Equal(["bush: runner left", "runner: bush left"], Tick());
        Assert.Equal([], Tick());
    }

    [Theory]
    [InlineData("object off", "bush: runner left")]
    [InlineData("object destroyed", "bush: runner left")]
    [InlineData("shape off", "bush: runner left", "runner: bush left")]
    [InlineData("shape destroyed", "bush: runner left", "runner: bush left")]
    [InlineData("collisions off", "bush: runner left", "runner: bush left")]
    public void A_disabled_object_leaves_at_once_and_the_other_one_is_notified(string how, params string[] expected)
    {
        var bush = Place("bush", Vector3.Zero, new SphereShape { IsTrigger = true });
        var runner = Place("runner", Vector3.Zero, new CapsuleMover());
        Tick();
        events.Clear();

        world.Run(() =>
        {
            switch (how)
            {
                case "object off":
                    runner.IsActive = false;
                    break;
                case "object destroyed":
                    runner.Destroy();
                    break;
                case "shape off":
                    runner.Get<CapsuleMover>()!.IsEnabled = false;
                    break;
                case "shape destroyed":
                    runner.Get<CapsuleMover>()!.Destroy();
                    break;
                default:
                    runner.Get<CapsuleMover>()!.CanBeMet = false;
                    break;
            }
        });

        if (how.EndsWith("destroyed", StringComparison.Ordinal))
            Tick();

        Assert.Equal(expected, events.Where(line => !line.EndsWith("stayed", StringComparison.Ordinal)));
        events.Clear();
        Assert.Equal([], Tick());
        Assert.False(bush.IsDestroyed);
    }

    [Fact]
    public void Triggers_detect_triggers_of_colliding_layers()
    {
        world.Shapes.Layers.Set(7, 12, false);
        Place("room", Vector3.Zero, new BoxShape { IsTrigger = true, Size = new(8, 3, 6) }).Layer = 7;
        var coin = Place("coin", new(1, 0, 1), new SphereShape { IsTrigger = true });
        coin.Layer = 12;
        Assert.Equal([], Tick());

        coin.Layer = 13;
        Assert.Equal(["room: coin entered", "coin: room entered"], Tick());
        coin.Rotation = Rotations.FromEuler(new(0, 45, 0));
        coin.Position = new(4.4f, 0, 0);
        Assert.Equal(["room: coin stayed", "coin: room stayed"], Tick());
        coin.Position = new(4.4f, 0, 3.4f);
        Assert.Equal(["room: coin left", "coin: room left"], Tick());
    }

    [Fact]
    public void A_trigger_can_deactivate_itself_when_a_character_enters_it()
    {
        var mine = Place("mine", Vector3.Zero, new SphereShape { IsTrigger = true });
        mine.Add(new Fuse());
        Place("runner", Vector3.Zero, new CapsuleMover());

        Assert.Equal(["mine: runner entered"], Tick());
        Assert.Equal([], Tick());
        world.Run(() => mine.IsActive = true);
        Assert.Equal(["mine: runner entered"], Tick());
    }

    [Fact]
    public void An_object_that_loses_its_collisions_in_the_same_tick_enters_nothing()
    {
        var mine = Place("mine", Vector3.Zero, new SphereShape { IsTrigger = true });
        var runner = Place("runner", Vector3.Zero, new CapsuleMover());
        var bush = Place("bush", Vector3.Zero, new SphereShape { IsTrigger = true });
        mine.Add(new CollisionRemover());

        Assert.DoesNotContain(Tick(), line => line.Contains("bush") && line.Contains("runner"));
        Assert.DoesNotContain(Tick(), line => line.Contains("runner"));
        Assert.False(bush.IsDestroyed || runner.IsDestroyed);
    }

    [Fact]
    public void An_object_that_is_reused_elsewhere_in_the_same_tick_enters_nothing_at_the_old_place()
    {
        var mine = Place("mine", Vector3.Zero, new SphereShape { IsTrigger = true });
        Place("runner", Vector3.Zero, new CapsuleMover());
        Place("bush", Vector3.Zero, new SphereShape { IsTrigger = true });
        Place("hut", new(50, 0, 0), new SphereShape { IsTrigger = true });
        mine.Add(new Recycler { Elsewhere = new(50, 0, 0) });

        Assert.DoesNotContain(Tick(), line => line.Contains("runner") && !line.Contains("mine"));
        Assert.Equal(["hut: runner entered", "runner: hut entered"], Tick().Where(line => line.Contains("runner")).Order());
    }

    [Fact]
    public void Rotated_boxes_overlap_exactly_when_they_share_a_point()
    {
        var random = new RandomSource(5);
        var one = Place("one", Vector3.Zero, new BoxShape { IsTrigger = true, Size = new(2, 4, 1) });
        var other = Place("other", Vector3.Zero, new BoxShape { IsTrigger = true, Size = new(3, 1, 2) });
        var isInside = false;
        for (var i = 0; i < 400; i++)
        {
            other.Position = new(random.Range(-3f, 3f), random.Range(-3f, 3f), random.Range(-3f, 3f));
            other.Rotation = Rotations.FromEuler(new(random.Range(0f, 360f), random.Range(0f, 360f), 0));
            if (AreApart(one, new(1, 2, 0.5f), other, new(1.5f, 0.5f, 1)) is not { } apart)
                continue;

            var change = Tick().LastOrDefault() ?? "";
            isInside = change.EndsWith("entered", StringComparison.Ordinal) || change.EndsWith("stayed", StringComparison.Ordinal);
            Assert.Equal(!apart, isInside);
        }
    }

    [Fact]
    public void A_tick_without_enter_and_leave_events_allocates_nothing()
    {
        for (var i = 0; i < 50; i++)
            Place("bush", new(i, 0, 0), new SphereShape { IsTrigger = true }, isLogged: false);

        var runner = Place("runner", Vector3.Zero, new CapsuleMover(), isLogged: false);
        void Run()
        {
            for (var i = 0; i < 500; i++)
            {
                runner.Position = new(i % 50, 0, 0);
                world.Shapes.EvaluateTriggers();
            }
        }

        Run();
        var before = GC.GetAllocatedBytesForCurrentThread();
        Run();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    /// <summary>Searches for a plane that separates two boxes. Returns null when they are too close to decide.</summary>
    private static bool? AreApart(SceneObject one, Vector3 half, SceneObject other, Vector3 otherHalf)
    {
        Vector3[] mine = [one.Right, one.Up, one.Forward];
        Vector3[] theirs = [other.Right, other.Up, other.Forward];
        var widest = float.MinValue;
        foreach (var axis in mine.Concat(theirs).Concat(mine.SelectMany(_ => theirs, Vector3.Cross)).Select(axis => axis.Unit()))
        {
            if (axis == Vector3.Zero)
                continue;

            float Reach(Vector3[] axes, Vector3 size) =>
                MathF.Abs(Vector3.Dot(axes[0], axis)) * size.X
                + MathF.Abs(Vector3.Dot(axes[1], axis)) * size.Y
                + MathF.Abs(Vector3.Dot(axes[2], axis)) * size.Z;

            widest = MathF.Max(widest, MathF.Abs(Vector3.Dot(axis, other.Position - one.Position)) - Reach(mine, half) - Reach(theirs, otherHalf));
        }

        return MathF.Abs(widest) < 0.01f ? null : widest > 0;
    }

    private SceneObject Place(string name, Vector3 position, Shape shape, bool isLogged = true) => world.Run(() =>
    {
        var placed = new SceneObject(name) { Position = position, Layer = 9 };
        placed.Add(shape);
        if (isLogged)
            placed.Add(new EventLog(events));

        return world.Place(placed);
    });

    private List<string> Tick()
    {
        events.Clear();
        world.Step(1 / 30.0);
        return events;
    }

    private sealed class EventLog(List<string> events) : Component
    {
        protected override void TriggerEntered(Shape other) => events.Add($"{Object}: {other.Object} entered");

        protected override void TriggerStayed(Shape other) => events.Add($"{Object}: {other.Object} stayed");

        protected override void TriggerLeft(Shape other) => events.Add($"{Object}: {other.Object} left");
    }

    private sealed class CollisionRemover : Component
    {
        protected override void TriggerEntered(Shape other)
        {
            if (other is CapsuleMover mover)
                mover.CanBeMet = false;
        }
    }

    /// <summary>Moves every character that enters, as a pool does when it reuses an object.</summary>
    private sealed class Recycler : Component
    {
        public Vector3 Elsewhere { get; init; }

        protected override void TriggerEntered(Shape other)
        {
            if (!other.IsMover)
                return;

            other.Object.IsActive = false;
            other.Object.Position = Elsewhere;
            other.Object.IsActive = true;
        }
    }

    private sealed class Fuse : Component
    {
        protected override void TriggerEntered(Shape other) => Object.IsActive = false;
    }
}
