using System.Diagnostics;
using Borvane.Network;
using Borvane.Tests;

namespace Borvane.Bench;

/// <summary>
/// Twenty players run around the village, half of them firing. Measures the cost of a tick of the match server.
/// </summary>
public sealed class FightBench : Bench
{
    private const int Players = 20;

    private bool showTypes;

    public override string Name => "fight";

    public override void Run(BenchOptions options)
    {
        var seconds = options.Get("seconds", 20);
        showTypes = options.Get("types", 0) > 0;
        using var match = new GameMatch(Players, new LinkConditions(options.Get("round-trip", 100), options.Get("loss", 5) / 100));
        var players = Brawl.Join(match, Players);
        var corrections = new Series();
        foreach (var player in players)
            player.Get<OwnerSmoothing>()!.WasCorrected += metres => corrections.Add(metres * 100);

        var brawl = new Brawl(players);
        match.Run(3);

        var idle = Measure(match, brawl, shooters: 0, seconds / 2);
        Print("idle.median_ms", idle.Times.Median);
        Print("idle.allocated_bytes", idle.Allocated.Median, atMost: 0);

        // The first shots are for the JIT compiler. Settling removes what joining the match has left in memory.
        Measure(match, brawl, shooters: Players / 2, seconds: 2);
        Settle();
        var sent = Sent(match);
        var collections = GC.CollectionCount(1);
        var fight = Measure(match, brawl, shooters: Players / 2, seconds);
        Print("tick.median_ms", fight.Times.Median, atMost: 0.5);
        Print("tick.p99_ms", fight.Times.Percentile(99), atMost: 2);
        Print("tick.allocated_bytes", fight.Allocated.Mean, atMost: 8000);
        Print("tick.collections_beyond_0", GC.CollectionCount(1) - collections, atMost: 0);
        Print("owner.correction_distance_cm_p99", corrections.Percentile(99), atMost: 5);
        Print("client.down_bytes_per_s", (Sent(match) - sent) / Players / seconds, atMost: 9000);
    }

    /// <summary>Measures time and allocations of those frames of the server that include a tick.</summary>
    private (Series Times, Series Allocated) Measure(GameMatch match, Brawl brawl, int shooters, double seconds)
    {
        var times = new Series();
        var allocated = new Series();
        using var types = showTypes ? new AllocationTypes() : null;
        var network = match.Server.Run(() => NetworkManager.Instance!);
        for (var frame = 0; frame < seconds * 60; frame++)
        {
            brawl.Steer(match.Server, frame, shooters);
            var tick = network.Time.LocalTick;
            var bytes = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            match.StepServer();
            if (network.Time.LocalTick != tick)
            {
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                allocated.Add(GC.GetAllocatedBytesForCurrentThread() - bytes);
            }

            match.StepClients();
        }

        types?.Print();
        return (times, allocated);
    }

    private static long Sent(GameMatch match) =>
        match.Server.Run(() => NetworkManager.Instance!.Server.Clients.Values.Sum(connection => connection.BytesSent));
}
