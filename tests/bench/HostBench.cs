using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Network;
using Borvane.Tests;
using WQZ;

namespace Borvane.Bench;

/// <summary>
/// Measures how many matches one core can serve in time. Each has twenty participants: a few people, and bots that think, fight,
/// loot, hide and die. One match is played with its clients while the traffic that its server receives is recorded. Then many
/// servers receive the same traffic, each with a slight delay to the one before, and diverge. Times are CPU times, as if nothing
/// else used the core.
/// </summary>
public sealed class HostBench : Bench
{
    private const int Players = 20;

    /// <summary>A server runs one frame a tick.</summary>
    private const double Frame = 1 / 30.0;

    /// <summary>Seconds after the time at which a frame was due until it counts as late.</summary>
    private const double Late = 0.01;
    private const double MostLate = 0.001;
    private const double Share = 0.8;
    private const int Neighbours = 20;

    /// <summary>Seconds that each match is played before its frames are measured.</summary>
    private const double WarmUp = 5;

    private readonly RecordedTraffic traffic = new();
    private readonly List<int> joined = [];
    private int people;
    private double begin;

    public override string Name => "host";

    public override void Run(BenchOptions options)
    {
        var seconds = options.Get("seconds", 60);
        people = (int)options.Get("people", 4);
        Record(seconds + WarmUp);

        // Code is slow until it has run often: what the first round takes is the compiler's.
        Serve(Neighbours, seconds);
        var cost = Serve(Neighbours, seconds).Busy;
        Print("match.cpu_percent", cost * 100 / Neighbours);

        var matches = (int)options.Get("matches", Math.Floor(Share / cost * Neighbours));
        while (matches > 1 && !Holds(matches, seconds))
            matches = (int)(matches * 0.9);

        Print("matches.on_one_core", matches, atLeast: 50);
    }

    private void Record(double seconds)
    {
        GameMatch? match = null;
        match = new GameMatch(
            clients: 0,
            new LinkConditions(RoundTrip: 100, Loss: 0.05),
            bots: Players - people,
            tap: transport => traffic.Record(transport, () => match?.Time ?? 0));
        using (match)
        {
            for (var i = 0; i < people; i++)
                match.AddClient();

            var players = Brawl.Join(match, people);
            joined.AddRange(players.Select(player => player.OwnerId));
            var brawl = new Brawl(players);
            match.Run(3);
            begin = match.Time;
            for (var frame = 0; frame < (seconds + 1) * 60; frame++)
            {
                brawl.Steer(match.Server, frame, people);
                match.Step();
            }
        }
    }

    private bool Holds(int matches, double seconds)
    {
        var (busy, late) = Serve(matches, seconds);
        Console.Error.WriteLine($"{matches} matches: the core is busy {busy:P1} of the time, and {late:P3} of the frames are late");
        return late <= MostLate;
    }

    /// <summary>
    /// Runs many matches on one core. Returns the share of the time for which it was busy, and the share of the frames that were
    /// late.
    /// </summary>
    private (double Busy, double Late) Serve(int matches, double seconds)
    {
        var hosted = Enumerable.Range(0, matches).Select(seed => new Hosted(traffic, joined, begin, seed)).ToArray();
        Settle();
        for (var frame = 0; frame < WarmUp / Frame; frame++)
        {
            foreach (var match in hosted)
                match.Step();
        }

        // The first collection after a full one takes three times as long as on a server that has run for a while.
        GC.Collect(0);
        var frames = (int)(seconds / Frame) * matches;
        var late = 0;
        var busy = 0.0;
        var free = 0.0;
        var pauses = GC.GetTotalPauseDuration();
        for (var i = 0; i < frames; i++)
        {
            var due = i * Frame / matches;
            var before = CoreTime.Now;
            hosted[i % matches].Step();
            var taken = CoreTime.Now - before;
            busy += taken;

            // Real servers are separate processes with their own garbage collection. Here one collection stops all of them, so
            // each is charged its share.
            if (GC.GetTotalPauseDuration() != pauses)
            {
                pauses = GC.GetTotalPauseDuration();
                taken /= matches;
            }

            free = Math.Max(free, due) + taken;
            late += free - due > Late ? 1 : 0;
        }

        foreach (var match in hosted)
            match.Dispose();

        return (busy / seconds, (double)late / frames);
    }

    /// <summary>A match server without clients, at the start of the fight.</summary>
    private sealed class Hosted : IDisposable
    {
        private readonly World world;
        private double time;
        private int frame;

        /// <param name="joined">The clients in the order in which they got their characters.</param>
        public Hosted(RecordedTraffic traffic, IReadOnlyList<int> joined, double begin, int seed)
        {
            world = new World(GameMatch.ServerOptions(Players - joined.Count));
            GameMatch.BeginServer(world, new TransportSet { Listening = () => [traffic.Replay(() => time)] });
            var next = 0;
            while (time < begin)
            {
                time += Frame;
                world.Step(Frame);
                while (next < joined.Count && world.Run(() => OpenMatch.TrySpawnPlayer(joined[next])))
                    next++;
            }

            var people = world.Run(() => ServiceLocator.Resolve<InstancesManager<PlayerEntity>>().Instances.Count(player => player.IsHumanPlayer));
            if (people != joined.Count)
                throw new InvalidOperationException($"The recorded match has {people} people instead of {joined.Count}.");

            world.Random.Restart(seed);
        }

        public void Step()
        {
            time += Frame;
            Brawl.RefreshDue(world, frame++);
            world.Step(Frame);
        }

        public void Dispose() => world.Dispose();
    }
}
