using System.Diagnostics;
using Borvane.Client.Flow;
using Borvane.Client.Match.Village;
using Borvane.Desktop;
using Borvane.Engine;
using Borvane.Tests;

namespace Borvane.Bench;

/// <summary>How long a picture of the village with a dozen heroes takes, at each quality. Without a graphics card the processor draws it.</summary>
public sealed class PictureBench : Bench
{
    private const int Settling = 15;
    private const int Pictures = 40;

    public override string Name => "picture";

    public override void Run(BenchOptions options)
    {
        using var screen = new VirtualScreen();
        screen.Open();
        if (screen.Missing is { } missing)
        {
            Console.Error.WriteLine($"There are no pictures to measure. {missing}");
            return;
        }

        using var world = new World(new WorldOptions { HasGraphics = true, Content = GameContent.All, Scenes = ClientScenes.All, Templates = ClientScenes.Templates });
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
}
