using Borvane.Client.Match;
using Borvane.Engine;
using Borvane.Game.Core;

namespace Borvane.Tests.Pictures;

/// <summary>Runners on the market of the village, to look at and to measure; load it beside the map.</summary>
public static class Village
{
    private static readonly Color[] Teams =
        [Color.Hex(0xFF6A3D), Color.Hex(0x2F9BFF), Color.Hex(0xFFC93D), Color.Hex(0x9A6BFF), Color.Hex(0x36C98A), Color.Hex(0xFF4F87)];

    public static readonly SceneTemplate Runners = new("Runners", Build);

    private static void Build(Scene scene)
    {
        var random = new RandomSource(5);
        var blocking = new List<Shape>();
        for (var i = 0; i < 20; i++)
        {
            Vector3 place;
            do
            {
                place = new(random.Range(-17f, 17f), 0, random.Range(-9f, 11f));
                blocking.Clear();
                scene.World.Shapes.Overlap(place, 0.8f, Layer.Mask.Environment, blocking);
            }
            while (blocking.Count > 0);

            scene.Place(Runner(i, place, random.Range(0f, 360f)));
        }

        var camera = new SceneObject("Camera") { LocalPosition = new(0, 22, -16) };
        camera.Add(new Camera()).Object.Forward = new Vector3(0, 0, 0.5f) - camera.LocalPosition;
        scene.Place(camera);
    }

    private static SceneObject Runner(int number, Vector3 place, float yaw)
    {
        var runner = new SceneObject($"Runner{number}") { Layer = Layer.Character, LocalPosition = place, LocalRotation = Rotations.FromEuler(new(0, yaw, 0)) };
        runner.Add(new ModelView { Model = Figure.Model, Tint = Teams[number % Teams.Length], IsOutlined = true });
        runner.Add(new Gait { Step = number, Speed = number % 4 == 0 ? 0 : 1 });
        runner.Add(new WorldBar { Filled = 0.3f + number * 37 % 70 / 100f, Color = number == 0 ? Color.Hex(0x6BE36B) : Color.Hex(0xFF5D4D), Parts = 4 });
        if (number == 0)
            runner.Add(new WorldText { Text = "Player Ünë" });

        if (number % 5 == 0)
            AddAim(runner);

        return runner;
    }

    /// <summary>An aim line, the reach of its hands, and sparks at its muzzle.</summary>
    private static void AddAim(SceneObject runner)
    {
        var aim = new LineView { IsLocal = true, StartWidth = 0.16f, EndWidth = 0.04f, StartColor = Color.White.WithOpacity(0.8f), EndColor = Color.White.WithOpacity(0) };
        aim.Points.AddRange([new(0.3f, 1.1f, 0.9f), new(0.3f, 1.1f, 6)]);
        runner.Add(aim);
        runner.Add(new GroundMark { Radius = 1.2f, InnerRadius = 1.05f, Fill = Color.Hex(0x6BE36B).WithOpacity(0.5f), Edge = Color.Hex(0xC8FFC0), EdgeWidth = 0.04f });
        runner.Add(new GroundMark { Radius = 5, InnerRadius = 1.4f, Angle = 50, Fill = Color.White.WithOpacity(0.14f), Edge = Color.White.WithOpacity(0.45f), EdgeWidth = 0.05f });
    }

    private sealed class Gait : Component
    {
        private ModelView? view;

        public float Step { get; init; }

        public float Speed { get; init; }

        protected override void Started() => view = Get<ModelView>();

        protected override void Update()
        {
            Figure.Pose(view!, (float)World.Clock.Time * 9 + Step, Speed);
            if (Step % 5 == 0)
                World.View.Sparks.Throw(Object.ToWorld(new(0.3f, 1.1f, 1)), Object.Forward, new SparkBurst { Count = 3, Cone = 25, Speed = new(4, 9) });
        }
    }
}
