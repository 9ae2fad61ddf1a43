using System.Diagnostics;
using Borvane.Network;
using Borvane.Tests;

namespace Borvane.Bench;

/// <summary>Twenty clients that each run around with a simple figure. Measures the cost of the connections alone.</summary>
public sealed class LinkBench : Bench
{
    private const int Clients = 20;

    public override string Name => "link";

    public override void Run(BenchOptions options)
    {
        using var match = new TestMatch(Clients, roundTrip: options.Get("round-trip", 100), loss: options.Get("loss", 5) / 100, templates: [Runner.Circling]);
        var server = match.Server;
        server.World.Run(() =>
        {
            foreach (var connection in server.Server.Clients.Values)
                server.Objects.Spawn(server.Objects.Make(Runner.Circling, new Vector3(connection.ClientId * 3, 0, 0)), connection);
        });
        match.Run(3);

        var down = Sum(server, connection => connection.BytesSent);
        var up = Sum(server, connection => connection.BytesReceived);
        foreach (var client in match.Clients)
            Own(client).Corrections = 0;

        var seconds = options.Get("seconds", 20);
        var (times, allocated) = MeasureServer(match, seconds);
        Print("server.tick_ms_p50", times.Median);
        Print("server.tick_ms_p99", times.Percentile(99), atMost: 2);
        Print("server.allocated_bytes", allocated.Median, atMost: 0);
        Print("client.down_bytes_per_s", (Sum(server, connection => connection.BytesSent) - down) / Clients / seconds, atMost: 8000);
        Print("client.up_bytes_per_s", (Sum(server, connection => connection.BytesReceived) - up) / Clients / seconds);
        Print("owner.corrections_per_minute", match.Clients.Sum(client => Own(client).Corrections) / (double)Clients / seconds * 60, atMost: 6);
    }

    /// <summary>Measures time and allocations of those frames of the server that include a tick.</summary>
    internal static (Series Times, Series Allocated) MeasureServer(TestMatch match, double seconds)
    {
        var times = new Series();
        var allocated = new Series();
        for (var frame = 0; frame < seconds * 60; frame++)
        {
            var tick = match.Server.Time.LocalTick;
            var bytes = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            match.StepServer();
            if (match.Server.Time.LocalTick != tick)
            {
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                allocated.Add(GC.GetAllocatedBytesForCurrentThread() - bytes);
            }

            match.StepClients();
        }

        return (times, allocated);
    }

    private static Runner Own(NetworkManager client) =>
        client.Objects.Spawned.Values.SelectMany(each => each.Components).OfType<Runner>().Single(runner => runner.IsOwner);

    private static long Sum(NetworkManager server, Func<Connection, long> bytes) => server.Server.Clients.Values.Sum(bytes);
}
