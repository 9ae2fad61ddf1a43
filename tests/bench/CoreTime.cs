using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Borvane.Bench;

/// <summary>
/// The CPU time of this thread in seconds, without that of other threads and programs. Outside of Linux it is the elapsed time.
/// </summary>
internal static partial class CoreTime
{
    private const int ThisThread = 3;

    public static double Now
    {
        get
        {
            if (!OperatingSystem.IsLinux())
                return Stopwatch.GetElapsedTime(0).TotalSeconds;

            ReadClock(ThisThread, out var time);
            return time.Seconds + time.Nanoseconds * 1e-9;
        }
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int ReadClock(int clock, out Time time);

    private readonly record struct Time(long Seconds, long Nanoseconds);
}
