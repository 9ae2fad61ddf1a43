using Borvane.Animation;
using Borvane.Client.Match.Characters;
using Borvane.Engine;
using Borvane.Game.Core;
using static Borvane.Animation.Generated.CharacterAnimatorParameterHash;

namespace Borvane.Tests.Pictures;

/// <summary>
/// A scene with runners on the market of the village, for pictures and benchmarks. To be loaded in addition to the map.
/// </summary>
public static class Village
{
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
        runner.Add(new ModelView { Model = HeroModels.Find(HeroModels.Names.ElementAt(number))!, IsOutlined = true });
        runner.Add(new Animator { Controller = CharacterAnimations.TwoHanded });
        runner.Add(new Running { Number = number });
        runner.Add(new WorldBar { Filled = 0.3f + number * 37 % 70 / 100f, Color = number == 0 ? Color.Hex(0x6BE36B) : Color.Hex(0xFF5D4D), Parts = 4 });
        if (number == 0)
            runner.Add(new WorldText { Text = "Player Ünë" });

        if (number % 5 == 0)
            AddAim(runner);

        return runner;
    }

    /// <summary>Adds an aim line and marks on the ground.</summary>
    private static void AddAim(SceneObject runner)
    {
        var aim = new LineView
        {
            IsLocal = true, StartWidth = 0.16f, EndWidth = 0.04f, StartColor = Color.White.WithOpacity(0.8f), EndColor = Color.White.WithOpacity(0),
        };
        aim.Points.AddRange([new(0.3f, 1.1f, 0.9f), new(0.3f, 1.1f, 6)]);
        runner.Add(aim);
        runner.Add(new GroundMark
        {
            Radius = 1.2f, InnerRadius = 1.05f, Fill = Color.Hex(0x6BE36B).WithOpacity(0.5f), Edge = Color.Hex(0xC8FFC0), EdgeWidth = 0.04f,
        });
        runner.Add(new GroundMark
        {
            Radius = 5, InnerRadius = 1.4f, Angle = 50, Fill = Color.White.WithOpacity(0.14f), Edge = Color.White.WithOpacity(0.45f), EdgeWidth = 0.05f,
        });
    }

    /// <summary>Most characters run on the spot, every fifth one fires.</summary>
    private sealed class Running : Component
    {
        public required int Number { get; init; }

        protected override void Started()
        {
            var animator = Get<Animator>()!;
            animator.SetBool(ANIMATOR_BOOL_PARAM_IS_MOVING, Number % 4 != 0);
            animator.SetFloat(ANIMATOR_FLOAT_PARAM_VERTICAL_MOVEMENT, 1);
            animator.SetFloat(ANIMATOR_FLOAT_PARAM_MOVE_SPEED_MULTIPLIER, 5);
            animator.Advance(Number * 0.11f);
        }

        protected override void Update()
        {
            if (Number % 5 == 0)
                World.View.Sparks.Throw(Object.ToWorld(new(0.3f, 1.1f, 1)), Object.Forward, new SparkBurst { Count = 3, Cone = 25, Speed = new(4, 9) });
        }
    }
}
