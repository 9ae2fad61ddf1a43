using Borvane.Engine;

namespace Borvane.Tests.Engine;

/// <summary>Components that change each other at random during every step of their lifecycle.</summary>
public sealed class ObjectChaosTests
{
    [Fact]
    public void Lifecycle_events_stay_in_order_even_if_components_change_each_other()
    {
        for (var seed = 0; seed < 200; seed++)
        {
            var chaos = new Chaos(seed);
            chaos.Run(frames: 60);
            Assert.True(chaos.Faults.Count == 0, $"seed {seed}: {string.Join(", ", chaos.Faults.Take(3))}");
        }
    }

    private sealed class Chaos(int seed)
    {
        private readonly Random random = new(seed);
        private readonly World world = new(new WorldOptions { Scenes = [new("one", _ => { }), new("other", _ => { })] });
        private readonly List<SceneObject> objects = [];
        private int depth;

        public List<string> Faults { get; } = [];

        public List<Life> Lives { get; } = [];

        public void Run(int frames)
        {
            world.Log.Written += line => Faults.Add(line.Text);
            for (var frame = 0; frame < frames; frame++)
            {
                world.Run(Act);
                world.Step(0.02);
                foreach (var life in Lives)
                    Check(life.IsOn == life.IsActiveAndEnabled && life.HasEnded == life.IsDestroyed, "after a frame", life);
            }

            world.Dispose();
            foreach (var life in Lives)
                Check(life is { HasEnded: true, IsOn: false }, "after the end of the world", life);
        }

        public void Check(bool isValid, string when, Life life)
        {
            if (!isValid)
                Faults.Add($"{when}: started {life.HasStarted}, on {life.IsOn}, ended {life.HasEnded}");
        }

        /// <summary>Sometimes runs a random action in the middle of a step.</summary>
        public void MayAct()
        {
            if (random.Next(8) > 0 || depth > 2 || world.IsQuitting)
                return;

            depth++;
            Act();
            depth--;
        }

        private void Act()
        {
            var one = Any();
            var other = Any();
            switch (random.Next(9))
            {
                case 0 or 1:
                    var made = new SceneObject("made") { OutlivesScene = random.Next(4) == 0 };
                    made.Add(new Life(this));
                    made.AddChild("child").Add(new Life(this));
                    objects.AddRange([made, made.Children[0]]);
                    world.Place(made, random.Next(2) == 0 ? one : null);
                    break;
                case 2 when one is not null:
                    one.IsActive = !one.IsActive;
                    break;
                case 3:
                    one?.Destroy();
                    break;
                case 4 when one?.Get<Life>() is { } life:
                    life.IsEnabled = !life.IsEnabled;
                    break;
                case 5:
                    one?.Get<Life>()?.Destroy();
                    break;
                case 6 when one is not null && !IsBelow(other, one):
                    one.SetParent(other);
                    break;
                case 7:
                    one?.Add(new Life(this));
                    break;
                case 8 when random.Next(6) == 0:
                    world.Scenes.Load(random.Next(2) == 0 ? "one" : "other", (SceneLoadMode)random.Next(2));
                    break;
            }
        }

        private static bool IsBelow(SceneObject? place, SceneObject above)
        {
            while (place is not null && place != above)
                place = place.Parent;

            return place is not null;
        }

        private SceneObject? Any()
        {
            objects.RemoveAll(each => each.IsDestroyed);
            return objects.Count > 0 ? objects[random.Next(objects.Count)] : null;
        }
    }

    private sealed class Life(Chaos chaos) : Component
    {
        public bool IsOn { get; private set; }

        public bool HasStarted { get; private set; }

        public bool HasEnded { get; private set; }

        protected override void Created()
        {
            chaos.Lives.Add(this);
            chaos.MayAct();
        }

        protected override void Enabled() => Step("enabled", !IsOn && !HasEnded, () => IsOn = true);

        protected override void Started() => Step("started", IsOn && !HasStarted, () => HasStarted = true);

        protected override void Update() => Step("updated", IsOn && HasStarted && !HasEnded, () => { });

        protected override void Disabled() => Step("disabled", IsOn && !HasEnded, () => IsOn = false);

        protected override void Destroyed() => Step("destroyed", !IsOn && !HasEnded, () => HasEnded = true);

        private void Step(string name, bool isValid, Action change)
        {
            chaos.Check(isValid, name, this);
            change();
            chaos.MayAct();
        }
    }
}
