using System.Diagnostics;
using System.Numerics;
using Borvane.Game.Character;
using Borvane.Network;
using Borvane.Tests;
using WQZ;

namespace Borvane.Bench;

/// <summary>Twenty players run about the village, half of them firing: what a tick of the match server costs.</summary>
public sealed class FightBench : Bench
{
    private const int Players = 20;

    private readonly Random random = new(1);
    private bool showTypes;

    public override string Name => "fight";

    public override void Run(BenchOptions options)
    {
        var seconds = options.Get("seconds", 20);
        showTypes = options.Get("types", 0) > 0;
        using var match = new GameMatch(Players, new LinkConditions(options.Get("round-trip", 100), options.Get("loss", 5) / 100));
        var players = Enumerable.Range(0, Players).Select(client => match.Play(client)).ToArray();
        match.Run(3);

        var idle = Measure(match, players, shooters: 0, seconds / 2);
        Print("idle.median_ms", idle.Times.Median);
        Print("idle.allocated_bytes", idle.Allocated.Median, atMost: 0);

        var collections = GC.CollectionCount(1);
        var sent = Sent(match);
        var fight = Measure(match, players, shooters: Players / 2, seconds);
        Print("tick.median_ms", fight.Times.Median, atMost: 0.5);
        Print("tick.p99_ms", fight.Times.Percentile(99), atMost: 2);
        Print("tick.allocated_bytes", fight.Allocated.Mean, atMost: 8000);
        Print("client.down_bytes_per_s", (Sent(match) - sent) / Players / seconds, atMost: 16000);
    }

    /// <summary>Time and allocations of the server's frames in which it ticked.</summary>
    private (Series Times, Series Allocated) Measure(GameMatch match, PlayerEntity[] players, int shooters, double seconds)
    {
        var (times, allocated) = (new Series(), new Series());
        using var types = seconds > 0 && showTypes ? new AllocationTypes() : null;
        var network = match.Server.Run(() => NetworkManager.Instance!);
        for (var frame = 0; frame < seconds * 60; frame++)
        {
            if (frame % 12 == 0)
                Steer(match, players, shooters, isPulled: frame % 24 == 0);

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

    /// <summary>Everybody runs on, and now and then another way; the shooters fire at their neighbours. Nobody dies.</summary>
    private void Steer(GameMatch match, PlayerEntity[] players, int shooters, bool isPulled)
    {
        for (var i = 0; i < players.Length; i++)
        {
            var input = players[i].PlayerInput;
            var move = random.Next(8) == 0 || input.GetMovementInput() == Vector2.Zero
                ? Vector2.Normalize(new(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f))
                : input.GetMovementInput();
            var target = players[(i + 1) % players.Length].Position;
            input.Set(move, target, isPulled && i < shooters ? CharacterActions.Attack : CharacterActions.None);
        }

        if (shooters == 0)
            return;

        match.Server.Run(() =>
        {
            foreach (var player in ServiceLocator.Resolve<Game.Core.InstancesManager<PlayerEntity>>().Instances)
            {
                player.AttributeComponent.SetAttributeBaseValue(player.Settings.Ammo, player.MaxAmmo.Value);
                player.AttributeComponent.SetAttributeBaseValue(player.Settings.Health, player.MaxHealth.Value);
            }
        });
    }

    private static long Sent(GameMatch match) =>
        match.Server.Run(() => NetworkManager.Instance!.Server.Clients.Values.Sum(connection => connection.BytesSent));
}
