using System.Diagnostics;

namespace Borvane.Bench;

/// <summary>Measures code that is too fast to be measured once.</summary>
public static class Timing
{
    private const int Rounds = 41;

    /// <summary>Microseconds that one call takes: the median of many rounds. The calls must not allocate.</summary>
    public static double Microseconds(int calls, Action<int> call)
    {
        // Long enough for the JIT compiler to have optimized the code.
        for (var warmUp = Stopwatch.StartNew(); warmUp.ElapsedMilliseconds < 1000;)
            Round(calls, call);

        var rounds = new Series();
        for (var i = 0; i < Rounds; i++)
            rounds.Add(Round(calls, call));

        var before = GC.GetAllocatedBytesForCurrentThread();
        Round(calls, call);
        var allocated = GC.GetAllocatedBytesForCurrentThread() - before;
        return allocated == 0 ? rounds.Median : throw new InvalidOperationException($"{calls} calls allocated {allocated} bytes.");
    }

    private static double Round(int calls, Action<int> call)
    {
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < calls; i++)
            call(i);

        return Stopwatch.GetElapsedTime(start).TotalMicroseconds / calls;
    }
}
