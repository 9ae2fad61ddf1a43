using System.Diagnostics;
using System.Globalization;

namespace Borvane.Bench;

/// <summary>Times what runs too briefly to be timed once.</summary>
public static class Measure
{
    private const int Rounds = 41;

    /// <summary>Microseconds that one call takes: the median of many rounds, each of so many calls.</summary>
    public static double Microseconds(int calls, Action<int> call)
    {
        // Long enough for the compiler to have finished with it.
        for (var warmUp = Stopwatch.StartNew(); warmUp.ElapsedMilliseconds < 400;)
            Round(calls, call);

        var rounds = new double[Rounds];
        for (var i = 0; i < Rounds; i++)
            rounds[i] = Round(calls, call);

        Array.Sort(rounds);
        return rounds[Rounds / 2];
    }

    /// <summary>The same, for what must not allocate.</summary>
    public static double MicrosecondsWithoutGarbage(int calls, Action<int> call)
    {
        var median = Microseconds(calls, call);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Round(calls, call);
        var allocated = GC.GetAllocatedBytesForCurrentThread() - before;
        return allocated == 0 ? median : throw new InvalidOperationException($"{calls} calls allocated {allocated} bytes; they must not allocate.");
    }

    public static void Print(string name, double value) =>
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{name} {value:0.###}"));

    private static double Round(int calls, Action<int> call)
    {
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < calls; i++)
            call(i);

        return Stopwatch.GetElapsedTime(start).TotalMicroseconds / calls;
    }
}
