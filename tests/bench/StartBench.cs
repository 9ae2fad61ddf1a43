using System.Diagnostics;
using Borvane.Client.Flow;
using Borvane.Engine;
using Borvane.Tests;

namespace Borvane.Bench;

/// <summary>
/// Measures the time from ./play, when nothing has to be built, until the lobby reacts, without the splash screen.
/// </summary>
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
            Console.Error.WriteLine($"start.lobby_ms is skipped. {missing}");
            return;
        }

        // The first start may have to build the game.
        Start();
        var times = new Series();
        for (var i = 0; i < Starts; i++)
            times.Add(Start());

        Print("start.lobby_ms", times.Median, atMost: 2000);
    }

    /// <summary>Returns the milliseconds until the first frame.</summary>
    public static double Start(params ReadOnlySpan<string> options)
    {
        var root = Path.GetDirectoryName(ContentFile.FindFolder())!;
        var start = Stopwatch.GetTimestamp();
        using var game = Process.Start(new ProcessStartInfo(Path.Combine(root, "play"), [FirstPicture.Option, .. options])
        {
            WorkingDirectory = root,
            RedirectStandardOutput = true,
        })!;
        while (game.StandardOutput.ReadLine() is { } line)
        {
            if (line != FirstPicture.Sign)
                continue;

            var waited = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            game.StandardOutput.ReadToEnd();
            game.WaitForExit();
            return waited;
        }

        throw new InvalidOperationException("./play ended before the lobby opened.");
    }
}
