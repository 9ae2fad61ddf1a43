using Borvane.Client.Scenery;
using Borvane.Engine;

namespace Borvane.Tests.Pictures;

/// <summary>A village with runners, to look at and to measure: about a thousand things on 120 metres.</summary>
public static class Village
{
    private const float Size = 120;

    private static readonly Color[] Teams =
        [Color.Hex(0xFF6A3D), Color.Hex(0x2F9BFF), Color.Hex(0xFFC93D), Color.Hex(0x9A6BFF), Color.Hex(0x36C98A), Color.Hex(0xFF4F87)];

    public static readonly SceneTemplate Scene = new("Village", Build);

    private static void Build(Scene scene)
    {
        var ground = new GroundBuilder(Size)
            .Path(GroundKind.Earth, 5.5f, new(-60, -6), new(-25, 2), new(0, 0), new(22, -5), new(60, 4))
            .Path(GroundKind.Earth, 4.5f, new(6, -60), new(10, -25), new(0, 0), new(-6, 25), new(4, 60))
            .Disc(GroundKind.Earth, new(0, 0), 9)
            .Disc(GroundKind.Stone, new(-1, 1), 6)
            .Disc(GroundKind.Earth, new(-24, -1), 6.5f)
            .Disc(GroundKind.Meadow, new(30, 28), 16)
            .Disc(GroundKind.Meadow, new(-32, -30), 14);
        Show(scene, new Model("Ground", ground.Build()), default);
        foreach (var (place, grass) in ground.Grass())
            Show(scene, new Model("Grass", grass), place, view: view => (view.IsDetail, view.CastsShadow) = (true, false));

        var taken = new List<(Vector2 Place, float Radius)> { (Vector2.Zero, 7), (new(-24, -1), 6) };
        AddHouses(scene, taken);
        AddProps(scene, ground, taken);
        Show(scene, Goods.Well, new(-1, 0, 1));
        Show(scene, Pond(), new(-24, 0, -1));
        AddRunners(scene, taken);

        var camera = new SceneObject("Camera") { LocalPosition = new(0, 22, -16) };
        camera.Add(new Camera()).Object.Forward = new Vector3(0, 0, 0.5f) - camera.LocalPosition;
        scene.Place(camera);
    }

    private static Model Pond()
    {
        var mesh = new MeshBuilder { Kind = MeshKind.Water, Surface = new(Gloss: 255), Color = Color.Hex(0x2F86AE) };
        var middle = mesh.Vertex(new(0, 0.05f, 0), Vector3.UnitY);
        mesh.Color = Color.Hex(0x66BCC4);
        for (var side = 0; side < 24; side++)
        {
            var (sin, cos) = MathF.SinCos(side * MathF.Tau / 24);
            mesh.Vertex(new Vector3(cos * 5.6f, 0.05f, sin * 4.8f) * (0.94f + 0.12f * MeshBuilder.Noise(3, (uint)side)), Vector3.UnitY);
            if (side > 0)
                mesh.Triangle(middle, middle + side, middle + side + 1);
        }

        mesh.Triangle(middle, middle + 24, middle + 1);
        return new Model("Pond", mesh.Build());
    }

    private static void AddHouses(Scene scene, List<(Vector2, float)> taken)
    {
        var styles = new[]
        {
            new House(new(7.6f, 5.6f), Color.Hex(0xF0DFC0), Color.Hex(0xCF5F41)),
            new House(new(6.4f, 5.2f), Color.Hex(0xE9E3DA), Color.Hex(0x3D8A9C)),
            new House(new(8.4f, 6.0f), Color.Hex(0xF3D9A8), Color.Hex(0xB9503F)),
        };
        var models = styles.Select(style => (Walls: style.Walls(), Roof: style.Roof())).ToArray();
        ReadOnlySpan<(float X, float Z, int Turn, int Style)> houses =
        [
            (-12.5f, 8, 0, 1), (13, 7.5f, 1, 0), (12.5f, -13, 0, 2), (-13, -11, 1, 0), (-28, 10, 0, 2), (27, 9, 0, 1),
            (-30, -9, 1, 1), (31, -13, 1, 0), (-15, 27, 0, 0), (9, 26, 1, 2), (-4, -27, 0, 1), (21, -28, 0, 0),
        ];
        foreach (var (x, z, turn, style) in houses)
        {
            Show(scene, models[style].Walls, new(x, 0, z), turn * MathF.PI / 2);
            Show(scene, models[style].Roof, new(x, 0, z), turn * MathF.PI / 2);
            taken.Add((new(x, z), 5.6f));
        }
    }

    private static void AddProps(Scene scene, GroundBuilder ground, List<(Vector2 Place, float Radius)> taken)
    {
        (Model Model, float Radius, int Weight)[] kinds =
        [
            .. Enumerable.Range(0, 4).Select(i => (Plants.Tree((uint)i), 1.9f, i == 3 ? 1 : 4)),
            .. Enumerable.Range(0, 2).Select(i => (Plants.Pine((uint)i), 1.6f, 5)),
            .. Enumerable.Range(0, 3).Select(i => (Plants.Bush((uint)i), 1.4f, 4)),
            .. Enumerable.Range(0, 3).Select(i => (Plants.Rock((uint)i), 1.3f, 2)),
            (Goods.Crate, 0.9f, 4), (Goods.Barrel, 0.6f, 4), (Goods.Fence, 1.1f, 3), (Goods.StoneWall, 1.2f, 3), (Goods.Hay, 0.9f, 2), (Goods.Lantern, 0.5f, 2),
        ];
        var lots = kinds.SelectMany(kind => Enumerable.Repeat(kind, kind.Weight)).ToArray();
        var random = new Random(11);
        for (var tries = 0; tries < 4000 && taken.Count < 980; tries++)
        {
            var place = new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * (Size - 4);
            var (model, radius, _) = lots[random.Next(lots.Length)];
            var onPath = MathF.Max(ground.WeightAt(GroundKind.Earth, place), ground.WeightAt(GroundKind.Stone, place));
            if (onPath > 0.1f || taken.Any(other => Vector2.Distance(other.Place, place) < other.Radius + radius))
                continue;

            taken.Add((place, radius));
            var isBuilt = model.Name is "Crate" or "Fence" or "StoneWall";
            var turn = isBuilt ? random.Next(4) * MathF.PI / 2 + 0.1f * random.NextSingle() : random.NextSingle() * MathF.Tau;
            Show(scene, model, new(place.X, 0, place.Y), turn, isBuilt ? 1 : 0.85f + 0.35f * random.NextSingle());
        }
    }

    private static void AddRunners(Scene scene, List<(Vector2 Place, float Radius)> taken)
    {
        var random = new Random(5);
        for (var i = 0; i < 20; i++)
        {
            Vector2 place;
            do
                place = new(random.NextSingle() * 34 - 17, random.NextSingle() * 20 - 9);
            while (taken.Any(other => Vector2.Distance(other.Place, place) < other.Radius * 0.8f + 0.6f));

            taken.Add((place, 1));
            var runner = new SceneObject($"Runner{i}") { Layer = 9, LocalPosition = new(place.X, 0, place.Y) };
            runner.LocalRotation = Quaternion.CreateFromYawPitchRoll(random.NextSingle() * MathF.Tau, 0, 0);
            runner.Add(new ModelView { Model = Figure.Model, Tint = Teams[i % Teams.Length], IsOutlined = true });
            runner.Add(new Runner { Step = i, Speed = i % 4 == 0 ? 0 : 1 });
            runner.Add(new WorldBar { Filled = 0.3f + i * 37 % 70 / 100f, Color = i == 0 ? Color.Hex(0x6BE36B) : Color.Hex(0xFF5D4D), Parts = 4 });
            if (i == 0)
                runner.Add(new WorldText { Text = "Player Ünë" });

            if (i % 5 == 0)
                AddAim(runner);

            scene.Place(runner);
        }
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

    private static void Show(Scene scene, Model model, Vector3 place, float turn = 0, float scale = 1, Action<ModelView>? view = null)
    {
        var shown = new SceneObject(model.Name) { LocalPosition = place, LocalScale = new(scale), LocalRotation = Quaternion.CreateFromYawPitchRoll(turn, 0, 0) };
        var added = shown.Add(new ModelView { Model = model });
        view?.Invoke(added);
        scene.Place(shown);
    }

    private sealed class Runner : Component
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
