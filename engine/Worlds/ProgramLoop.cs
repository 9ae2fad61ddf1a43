using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Borvane.Engine;

/// <summary>
/// Runs a world without a window in real time until it is asked to end: one frame per tick, as there is nothing to draw in
/// between.
/// </summary>
public static partial class ProgramLoop
{
    private const double LongestFrame = 0.5;
    private const double FrameWithoutTicks = 1 / 60.0;
    private const double FrameInFlood = 0.001;

    public static void Run(World world)
    {
        using var signals = new EndSignals(world);

        // By default Windows wakes threads only 64 times a second, so ticks would be up to 15 ms late.
        if (OperatingSystem.IsWindows())
            TimeBeginPeriod(1);

        Turn(world);
    }

    /// <summary>The same for a world that is only a part of the program, and so doesn't handle the program's signals.</summary>
    public static void Turn(World world)
    {
        var watch = Stopwatch.StartNew();
        var last = 0.0;
        while (!world.IsQuitting)
        {
            var now = watch.Elapsed.TotalSeconds;
            world.Step(Math.Min(now - last, LongestFrame));
            last = now;

            var rest = now + LengthOfFrame(world.Ticks) - watch.Elapsed.TotalSeconds;
            if (rest > 0)
                Thread.Sleep((int)Math.Ceiling(rest * 1000));
        }
    }

    private static double LengthOfFrame(TickLoop ticks) =>
        ticks.IsFlooded ? FrameInFlood : ticks.Rate > 0 ? (1 - ticks.Fraction) * ticks.TickDelta : FrameWithoutTicks;

    [LibraryImport("winmm.dll", EntryPoint = "timeBeginPeriod")]
    private static partial uint TimeBeginPeriod(uint milliseconds);
}
