using System.Diagnostics;
using Borvane.Engine;
using Borvane.Game.Bots;
using Borvane.Game.Character;
using Borvane.Network;
using Borvane.Tests;
using WQZ;

namespace Borvane.Bench;

/// <summary>
/// Twenty characters run around the village without fighting, some of them owned by clients. Measures the cost of one for the
/// server, the cost of all for a client, and the errors of the owners' predictions.
/// </summary>
public sealed class CharactersBench : Bench
{
    private const int Characters = 20;
    private const int Players = 4;

    public override string Name => "characters";

    public override void Run(BenchOptions options)
    {
        var line = new LinkConditions(options.Get("round-trip", 100), options.Get("loss", 5) / 100);
        using var match = new GameMatch(Players, line, bots: Characters - Players, isSeen: true);
        var corrections = new Series();
        for (var client = 0; client < Players; client++)
            Drive(match.Play(client), corrections);

        match.Server.Run(() =>
        {
            foreach (var brain in ServiceLocator.Resolve<Game.Core.InstancesManager<BotBehaviour>>().Instances)
                brain.Initialize(brain.Id, brain.BotName, BotBehaviourType.Npc);
        });

        // Long enough for the JIT compiler to have optimized the code.
        for (var warmUp = Stopwatch.StartNew(); warmUp.Elapsed.TotalSeconds < 4;)
            match.Run(1);

        var ticks = new Series();
        var allocated = new Series();
        var frames = new Series();
        var network = match.Server.Run(() => NetworkManager.Instance!);
        for (var frame = 0; frame < options.Get("seconds", 30) * 60; frame++)
        {
            var tick = network.Time.LocalTick;
            var bytes = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            match.StepServer();
            if (network.Time.LocalTick != tick)
            {
                ticks.Add(Stopwatch.GetElapsedTime(start).TotalMicroseconds / Characters);
                allocated.Add((double)(GC.GetAllocatedBytesForCurrentThread() - bytes) / Characters);
            }

            start = Stopwatch.GetTimestamp();
            match.StepClients();
            frames.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds / Players);
        }

        Print("character.tick_us", ticks.Median, atMost: 10);
        Print("character.allocated_bytes", allocated.Median, atMost: 0);
        Print("owner.correction_distance_cm_p99", corrections.Percentile(99), atMost: 5);
        Print("client.frame_ms", frames.Median, atMost: 1);
    }

    /// <summary>Lets a bot control the character on its client, so that its input is sent like that of a player.</summary>
    private static void Drive(PlayerEntity character, Series corrections)
    {
        character.Get<OwnerSmoothing>()!.WasCorrected += metres => corrections.Add(metres * 100);
        character.World.Run(() =>
        {
            character.Get<NavigationAgent>()!.IsEnabled = true;
            character.Get<NavMeshAgentSync>()!.IsEnabled = true;
            character.Get<BotMind>()!.IsEnabled = true;
            character.CharacterControl.SetInputSource(CharacterControl.InputSource.Bot);
        });
    }
}
