using System.Diagnostics;
using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Network;
using Borvane.Tests;
using WQZ;

namespace Borvane.Bench;

/// <summary>
/// How many fights of twenty one core can serve in real time. One such match is played with all its clients and what its
/// server received is noted; then many servers receive the same, each a moment after the other.
/// </summary>
public sealed class HostBench : Bench
{
    private const int Players = 20;
    private const double Frame = 1 / 60.0;
    private const double TickLength = 1 / 30.0;
    private const double Late = 0.01;
    private const double MostLate = 0.001;
    private const double Share = 0.8;
    private const int Neighbours = 20;

    /// <summary>Seconds that each match has played before its ticks count.</summary>
    private const double WarmUp = 5;

    private readonly RecordedTraffic traffic = new();
    private readonly List<int> joined = [];
    private double begin;

    public override string Name => "host";

    public override void Run(BenchOptions options)
    {
        var seconds = options.Get("seconds", 60);
        Record(seconds + WarmUp);
        var cost = MeasureOne();
        Print("match.cpu_percent", cost * 100);

        var matches = (int)options.Get("matches", Math.Floor(Share / cost));
        while (matches > 1 && !Holds(matches, seconds))
            matches = (int)(matches * 0.9);

        Print("matches.on_one_core", matches, atLeast: 50);
    }

    private void Record(double seconds)
    {
        GameMatch? match = null;
        match = new GameMatch(clients: 0, new LinkConditions(RoundTrip: 100, Loss: 0.05), tap: road => traffic.Record(road, () => match?.Time ?? 0));
        using (match)
        {
            for (var i = 0; i < Players; i++)
                match.AddClient();

            var players = Brawl.Join(match, Players);
            joined.AddRange(players.Select(player => player.OwnerId));
            var brawl = new Brawl(players);
            match.Run(3);
            begin = match.Time;
            for (var frame = 0; frame < (seconds + 1) * 60; frame++)
            {
                brawl.Steer(match.Server, frame, Players / 2);
                match.Step();
            }
        }
    }

    /// <summary>The share of a core that one match needs among others: alone it would find its data in the cache.</summary>
    private double MeasureOne()
    {
        var hosted = Begin(Neighbours);
        var start = Stopwatch.GetTimestamp();
        for (var time = 0.0; time < WarmUp; time += TickLength)
        {
            foreach (var match in hosted)
                match.Tick();
        }

        var taken = Stopwatch.GetElapsedTime(start).TotalSeconds;
        End(hosted);
        return taken / WarmUp / Neighbours;
    }

    private Hosted[] Begin(int matches)
    {
        var hosted = Enumerable.Range(0, matches).Select(_ => new Hosted(traffic, joined, begin)).ToArray();
        Settle();
        foreach (var match in hosted)
        {
            for (var time = 0.0; time < WarmUp; time += TickLength)
                match.Tick();
        }

        // The first collection after a full one takes thrice as long as those of a server that has run for a while.
        GC.Collect(0);
        return hosted;
    }

    private static void End(Hosted[] hosted)
    {
        foreach (var match in hosted)
            match.Dispose();
    }

    private bool Holds(int matches, double seconds)
    {
        var hosted = Begin(matches);
        var all = 0;
        var late = 0;
        var watch = Stopwatch.StartNew();
        for (var due = 0.0; due < seconds; due += TickLength / matches)
        {
            var rest = due - watch.Elapsed.TotalSeconds;
            if (rest > 0.001)
                Thread.Sleep(TimeSpan.FromSeconds(rest));

            hosted[all++ % matches].Tick();
            late += watch.Elapsed.TotalSeconds - due > Late ? 1 : 0;
        }

        End(hosted);
        Console.Error.WriteLine($"{matches} matches: {late} of {all} ticks late");
        return late <= all * MostLate;
    }

    /// <summary>A match server without its clients, brought to where the fight begins.</summary>
    private sealed class Hosted : IDisposable
    {
        private readonly World world;
        private double time;
        private int frame;

        /// <param name="joined">The clients in the order in which they got their characters.</param>
        public Hosted(RecordedTraffic traffic, IReadOnlyList<int> joined, double begin)
        {
            world = new World(GameMatch.ServerOptions());
            GameMatch.BeginServer(world, new TransportSet { Listening = () => [traffic.Replay(() => time)] });
            var next = 0;
            while (time < begin)
            {
                time += Frame;
                world.Step(Frame);
                while (next < joined.Count && world.Run(() => OpenMatch.TrySpawnPlayer(joined[next])))
                    next++;
            }

            var players = world.Run(() => ServiceLocator.Resolve<InstancesManager<PlayerEntity>>().Instances.Count);
            if (players != Players)
                throw new InvalidOperationException($"The recorded match has {players} players instead of {Players}.");
        }

        public void Tick()
        {
            time += TickLength;
            Brawl.RefreshDue(world, frame += 2);
            world.Step(TickLength);
        }

        public void Dispose() => world.Dispose();
    }
}
