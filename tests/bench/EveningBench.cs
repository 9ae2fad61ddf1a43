using System.Diagnostics;
using Borvane.Tests;

namespace Borvane.Bench;

/// <summary>
/// Plays many matches in one client, by pressing the player's buttons. Measures whether everything that a round has started ends
/// with it, and how long the player waits for the lobby.
/// </summary>
public sealed class EveningBench : Bench
{
    private const int WarmUp = 5;
    private const double LongestWait = 30;

    public override string Name => "evening";

    public override void Run(BenchOptions options)
    {
        var count = (int)options.Get("count", 50);
        using var evening = new TestPlayer(isSeen: true);
        var waits = new Series();
        var finished = 0;
        var memory = 0L;
        for (; finished < count; finished++)
        {
            evening.Play(seconds: 1);
            evening.Win();
            waits.Add(Return(evening));
            if (finished == Math.Min(WarmUp, count) - 1)
                memory = GC.GetTotalMemory(forceFullCollection: true);
        }

        var growth = (GC.GetTotalMemory(forceFullCollection: true) - memory) / 1024.0 / Math.Max(1, finished - WarmUp);
        Print("rounds.finished", finished, atLeast: count);
        Print("memory.growth_kb_per_round", growth, atMost: 50);
        Print("lobby.ms", waits.Median, atMost: 500);
    }

    /// <summary>Returns the milliseconds of work from the click until the lobby reacts.</summary>
    private static double Return(TestPlayer evening)
    {
        evening.Return();
        var worked = 0L;
        for (var end = evening.Matches.Time + LongestWait; !evening.IsLobbyReady;)
        {
            if (evening.Matches.Time > end)
                throw new TimeoutException("The lobby did not open in time.");

            evening.Matches.StepServer();
            var start = Stopwatch.GetTimestamp();
            evening.Matches.StepClients();
            worked += Stopwatch.GetTimestamp() - start;
        }

        return Stopwatch.GetElapsedTime(0, worked).TotalMilliseconds;
    }
}
