using System.Diagnostics;
using Borvane.Client.Flow;
using Borvane.Client.Match.Village;
using Borvane.Desktop;
using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Tests;
using WQZ;

namespace Borvane.Bench;

/// <summary>
/// Measures drawing the village with a dozen heroes at each quality, and a whole fight as a player sees it at the lowest. Without
/// a graphics card the CPU draws it.
/// </summary>
public sealed class PictureBench : Bench
{
    private const int Settling = 15;
    private const int Pictures = 40;
    private const int Fighters = 10;

    private static readonly Vector3 Square = new(0, 0, -8);

    public override string Name => "picture";

    public override void Run(BenchOptions options)
    {
        using var screen = new VirtualScreen();
        screen.Open();
        if (screen.Missing is { } missing)
        {
            Console.Error.WriteLine($"Pictures are skipped. {missing}");
            return;
        }

        MeasureVillage();
        MeasureFight();
    }

    private void MeasureVillage()
    {
        using var world = new World(new WorldOptions
        {
            HasGraphics = true,
            Content = GameContent.All,
            Scenes = ClientScenes.All,
            Templates = ClientScenes.Templates,
        });
        using var window = new GameWindow(world, new WindowOptions { WaitsForScreen = false });
        world.Scenes.Load(Stroll.Scene.Name);
        for (var frame = 0; frame < 300; frame++)
            world.Run(() => world.Step(1 / 60.0));

        for (var quality = 0; quality <= 3; quality++)
        {
            world.View.Quality = quality;
            var times = new Series();
            for (var frame = 0; frame < Settling + Pictures; frame++)
            {
                var start = Stopwatch.GetTimestamp();
                window.Step(1 / 60.0);
                if (frame >= Settling)
                    times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }

            Print($"picture.{quality}_ms", times.Median);
            Print($"picture.{quality}_triangles", window.Cost.Triangles);
        }
    }

    private void MeasureFight()
    {
        using var match = new GameMatch(bots: Fighters - 1, isSeen: true);
        var own = match.Play(0);
        match.Server.Run(() =>
        {
            var fighters = ServiceLocator.Resolve<InstancesManager<PlayerEntity>>().Instances;
            for (var i = 0; i < fighters.Count; i++)
            {
                var (x, z) = MathF.SinCos(MathF.Tau * i / fighters.Count);
                fighters[i].Object.Position = Square + new Vector3(x, 0, z) * 6;
            }
        });
        match.Run(4);
        using var window = new GameWindow(match.Clients[0], new WindowOptions { WaitsForScreen = false });
        match.Clients[0].View.Quality = 0;
        var times = new Series();
        for (var frame = 0; frame < Settling + Pictures * 4; frame++)
        {
            own.PlayerInput.Set(Vector2.Zero, Square, frame % 24 < 12 ? CharacterActions.Attack : CharacterActions.None);
            Brawl.RefreshDue(match.Server, frame);
            match.StepServer();
            var start = Stopwatch.GetTimestamp();
            window.Step(1 / 60.0);
            if (frame >= Settling)
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }

        Print("picture.fight_0_ms", times.Median, atMost: 40);
    }
}
