using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Borvane.Engine;

/// <summary>Runs a world without a window in real time until it is asked to end.</summary>
public static class ProgramLoop
{
    private const double LongestFrame = 0.5;

    public static void Run(World world, double framesPerSecond = 60)
    {
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, signal => Stop(world, signal));
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, signal => Stop(world, signal));
        Turn(world, framesPerSecond);
    }

    /// <summary>The same for a world that is not the whole program: signals are not for it.</summary>
    public static void Turn(World world, double framesPerSecond = 60)
    {
        var watch = Stopwatch.StartNew();
        var last = 0.0;
        while (!world.IsQuitting)
        {
            var now = watch.Elapsed.TotalSeconds;
            world.Step(Math.Min(now - last, LongestFrame));
            last = now;

            var rest = now + 1 / framesPerSecond - watch.Elapsed.TotalSeconds;
            if (rest > 0)
                Thread.Sleep(TimeSpan.FromSeconds(rest));
        }
    }

    private static void Stop(World world, PosixSignalContext signal)
    {
        signal.Cancel = true;
        world.Post(world.Quit);
    }
}
