using Borvane.Game.Character;
using Borvane.Game.Core;

namespace Borvane.Client.Match;

/// <summary>A dozen figures that run about on a map, and a camera that follows them. Loaded beside the map.</summary>
public static class Stroll
{
    private static readonly Color[] Colors =
        [Color.Hex(0xFF6A3D), Color.Hex(0x2F9BFF), Color.Hex(0xFFC93D), Color.Hex(0x9A6BFF), Color.Hex(0x36C98A), Color.Hex(0xFF4F87)];

    public static readonly SceneTemplate Scene = new("Stroll", Build);

    private static void Build(Scene scene)
    {
        var figures = new List<SceneObject>();
        for (var i = 0; i < 12; i++)
        {
            // In a ring around the middle of the market.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 12 + 0.2f);
            var figure = new SceneObject($"Figure{i}")
            {
                Layer = Layer.Character,
                LocalPosition = new(sin * 4.6f, 0, cos * 4.4f),
                LocalRotation = Rotations.Look(new(sin, 0, cos)),
            };
            figure.Add(new CapsuleMover { Radius = 0.4f, Height = 1.8f, Center = new(0, 0.9f, 0) });
            figure.Add(new NavigationAgent { Speed = 4.5f });
            figure.Add(new Wanderer());
            figure.Add(new ModelView { Model = Figure.Model, Tint = Colors[i % Colors.Length], IsOutlined = true });
            figure.Add(new Gait());
            figure.Add(new UnderRoof());
            figures.Add(scene.Place(figure));
        }

        var camera = new SceneObject("Camera");
        camera.Add(new Camera());
        camera.Add(new MapCamera { Targets = figures });
        scene.Place(camera);
    }
}
