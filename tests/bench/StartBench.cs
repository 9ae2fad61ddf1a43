using System.Diagnostics;
using Borvane.Engine;
using Borvane.Tests;

namespace Borvane.Bench;

/// <summary>What a player waits for: from ./play on a built tree until the game has shown its first picture and ended.</summary>
public sealed class StartBench : Bench
{
    private const int Starts = 7;

    public override string Name => "world";

    public override void Run(BenchOptions options)
    {
        using var screen = new VirtualScreen();
        screen.Open();
        if (screen.Missing is { } missing)
        {
            Console.Error.WriteLine($"start.picture_ms is left out. {missing}");
            return;
        }

        // The first one builds.
        Start();
        var times = new Series();
        for (var i = 0; i < Starts; i++)
            times.Add(Start());

        Print("start.picture_ms", times.Median, atMost: 2000);
    }

    private static double Start()
    {
        var root = Path.GetDirectoryName(ContentFile.FindFolder())!;
        var start = Stopwatch.GetTimestamp();
        using var game = Process.Start(new ProcessStartInfo(Path.Combine(root, "play"), "--one-picture") { WorkingDirectory = root })!;
        game.WaitForExit();
        return game.ExitCode == 0
            ? Stopwatch.GetElapsedTime(start).TotalMilliseconds
            : throw new InvalidOperationException($"./play ended with {game.ExitCode}.");
    }
}
