using System.Reactive.Disposables;
using Borvane.Engine;

namespace Borvane.Tests.Engine;

public sealed class ObjectLifeTests
{
    private static readonly List<string> NoSteps = [];

    [Fact]
    public void All_components_of_a_scene_are_created_before_any_starts_and_sorted_by_their_order()
    {
        var steps = new List<string>();
        using var world = new World(new WorldOptions
        {
            Scenes =
            [
                new SceneTemplate("Village", scene =>
                {
                    var house = scene.Place("house");
                    house.Add(new Recorder("house", steps));
                    house.AddChild("door").Add(new Recorder("door", steps));
                    scene.Place("clock").Add(new EarlyRecorder("clock", steps));
                }),
            ],
        });

        world.Scenes.Load("Scenes/Village.scene");
        world.Step(0.1);

        Assert.Equal(
            [
                "clock created", "house created", "door created",
                "clock enabled", "house enabled", "door enabled",
                "clock started", "house started", "door started",
                "clock update", "house update", "door update",
            ],
            steps);
    }

    [Fact]
    public void Activating_a_parent_reaches_all_descendants_within_the_call()
    {
        var steps = new List<string>();
        using var world = new World();
        var parent = world.Run(() =>
        {
            var made = world.Place(new SceneObject("parent"));
            made.AddChild("child").Add(new Recorder("child", steps));
            return made;
        });
        world.Step(0.1);
        steps.Clear();

        world.Run(() =>
        {
            parent.IsActive = false;
            steps.Add("off");
            parent.IsActive = true;
        });
        world.Step(0.1);

        Assert.Equal(["child disabled", "off", "child enabled", "child update"], steps);
    }

    [Fact]
    public void A_destroyed_object_lives_until_the_frame_ends_and_its_subscriptions_end_with_it()
    {
        var steps = new List<string>();
        using var world = new World();
        var updates = 0;
        var recorder = world.Run(() => world.Place(new SceneObject("thing")).Add(new Recorder("thing", steps)));
        recorder.Subscriptions.Add(world.Updates.Add(_ => updates++));
        world.Step(0.1);

        world.Run(recorder.Object.Destroy);
        Assert.False(recorder.IsDestroyed);
        world.Step(0.1);
        world.Step(0.1);

        Assert.True(recorder.IsDestroyed);
        Assert.Equal(2, updates);
        Assert.Equal(["thing update", "thing disabled", "thing destroyed"], steps[^3..]);
    }

    [Fact]
    public void An_object_that_was_never_created_gets_no_event_for_its_end()
    {
        var steps = new List<string>();
        using var world = new World();
        world.Run(() =>
        {
            var hidden = new SceneObject("hidden") { IsActive = false };
            hidden.Add(new Recorder("hidden", steps));
            world.Place(hidden).Destroy();
        });

        world.Step(0.1);

        Assert.Equal(NoSteps, steps);
    }

    [Fact]
    public void A_component_that_throws_is_logged_and_the_frame_goes_on()
    {
        var steps = new List<string>();
        using var world = new World();
        var errors = new List<object?>();
        world.Log.Written += line => errors.Add(line.About);
        var broken = world.Run(() => world.Place(new SceneObject("broken")).Add(new Thrower()));
        world.Run(() => world.Place(new SceneObject("working")).Add(new Recorder("working", steps)));

        world.Step(0.1);
        world.Step(0.1);

        Assert.Equal([broken, broken], errors);
        Assert.Equal(2, steps.Count(step => step == "working update"));
    }

    [Fact]
    public void All_subscriptions_of_an_object_end_with_it_even_if_one_throws()
    {
        using var world = new World();
        var errors = new List<object?>();
        world.Log.Written += line => errors.Add(line.About);
        var thing = world.Run(() => world.Place(new SceneObject("thing")));
        var helper = world.Run(() => world.Place(new SceneObject("helper")).Add(new Thrower { IsEnabled = false }));
        var last = world.Run(() => thing.Add(new Recorder("last", [])));
        var isOver = false;
        last.Subscriptions.Add(Disposable.Create(() => throw new InvalidOperationException("broken")));
        last.Subscriptions.Add(Disposable.Create(helper.Destroy));
        last.Subscriptions.Add(Disposable.Create(() => isOver = true));

        world.Run(thing.Destroy);
        world.Step(0.1);

        Assert.Equal((true, true, true), (thing.IsDestroyed, helper.IsDestroyed, isOver));
        Assert.Equal([last], errors);
    }

    [Fact]
    public void A_destroyed_object_can_not_be_placed_again()
    {
        using var world = new World();
        var (root, child) = world.Run(() =>
        {
            var placed = world.Place(new SceneObject("root"));
            return (placed, placed.AddChild("child"));
        });
        world.Run(root.Destroy);
        world.Step(0.1);

        world.Run(() =>
        {
            root.SetParent(null);
            child.SetParent(null);
        });

        Assert.Empty(root.Scene!.Objects);
    }

    [Fact]
    public void Activating_and_deactivating_an_object_allocates_nothing()
    {
        using var world = new World();
        var thing = world.Run(() => world.Place(new SceneObject("pooled")));
        world.Run(() => thing.Add(new Thrower()));
        world.Run(() => thing.Add(new Early()));
        long Switch()
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < 100; i++)
                thing.IsActive = !thing.IsActive;

            return GC.GetAllocatedBytesForCurrentThread() - before;
        }

        world.Run(Switch);
        Assert.Equal(0, world.Run(Switch));
    }

    [Fact]
    public void A_marked_object_outlives_its_scene()
    {
        using var world = new World(new WorldOptions
        {
            Scenes =
            [
                new SceneTemplate("First", scene => scene.Place(new SceneObject("root") { Position = new(5, 0, 0) }).AddChild("music").OutlivesScene = true),
                new SceneTemplate("Broken", scene =>
                {
                    scene.Place("half built").OutlivesScene = true;
                    throw new InvalidDataException("no map");
                }),
                new SceneTemplate("Second", _ => { }),
            ],
        });
        world.Scenes.Load("First");
        world.Step(0.1);
        var root = world.Scenes.Active.Objects[0];
        var music = root.Children[0];

        var broken = world.Scenes.Load("Broken");
        world.Step(0.1);
        Assert.Equal(("no map", false), (broken.Error?.Message, root.IsDestroyed));

        world.Scenes.Load("Second");
        world.Step(0.1);

        Assert.Equal((true, false, (SceneObject?)null), (root.IsDestroyed, music.IsDestroyed, music.Parent));
        Assert.Equal(new(5, 0, 0), music.Position);
        Assert.Equal([music], music.Scene!.Objects);
        Assert.Equal("Second", world.Scenes.Active.Name);
    }

    [Fact]
    public void A_child_keeps_its_world_position_when_its_parent_changes()
    {
        using var world = new World();
        var cart = new SceneObject("cart")
        {
            Position = new(3, 0, 4),
            Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, 0.7f),
            Scale = new(2),
        };
        var crate = new SceneObject("crate") { Position = new(-1, 2, 5), Forward = Vector3.UnitX };

        crate.SetParent(cart);
        Assert.True(Vector3.Distance(new(-1, 2, 5), crate.Position) < 1e-4f);
        Assert.True(Vector3.Distance(Vector3.UnitX, crate.Forward) < 1e-4f);

        cart.Position += Vector3.UnitY;
        Assert.True(Vector3.Distance(new(-1, 3, 5), crate.Position) < 1e-4f);
    }

    private class Recorder(string name, List<string> steps) : Component
    {
        protected override void Created() => steps.Add($"{name} created");

        protected override void Enabled() => steps.Add($"{name} enabled");

        protected override void Started() => steps.Add($"{name} started");

        protected override void Update() => steps.Add($"{name} update");

        protected override void Disabled() => steps.Add($"{name} disabled");

        protected override void Destroyed() => steps.Add($"{name} destroyed");
    }

    [StepOrder(-100)]
    private sealed class EarlyRecorder(string name, List<string> steps) : Recorder(name, steps);

    [StepOrder(-100)]
    private sealed class Early : Component;

    private sealed class Thrower : Component
    {
        protected override void Update() => throw new InvalidOperationException("broken");
    }
}
