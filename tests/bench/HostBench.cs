using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Network;
using Borvane.Tests;
using WQZ;

namespace Borvane.Bench;

/// <summary>
/// Measures how many matches one core can serve in time. Each has twenty participants: a few people, and bots that think, fight,
/// loot, hide and die. One match is played with its clients while the traffic that its server receives is recorded. Then several
/// servers receive the same traffic and diverge. The CPU times of their frames show how many matches fit on a core that nothing
/// else uses.
/// </summary>
public sealed class HostBench : Bench
{
    private const int Players = 20;

    /// <summary>A server runs one frame a tick.</summary>
    private const double Frame = 1 / 30.0;

    /// <summary>Seconds after the time at which a frame was due until it counts as late.</summary>
    private const double Late = 0.01;
    private const double MostLate = 0.001;

    /// <summary>About as many as a core can serve, so that their data competes for its caches as on a real host.</summary>
    private const int Matches = 100;
    private const int Rounds = 3;

    private readonly RecordedTraffic traffic = new();
    private readonly List<int> joined = [];
    private int people;
    private double begin;

    public override string Name => "host";

    public override void Run(BenchOptions options)
    {
        var seconds = options.Get("seconds", 20);
        people = (int)options.Get("people", 4);
        Record(seconds);

        // Each round repeats the same matches. What a frame takes longer than in its fastest round is due to the JIT compiler, garbage
        // collections (1 % of the time) or other programs.
        var costs = Serve(seconds);
        for (var round = 1; round < Rounds; round++)
            costs = [.. costs.Zip(Serve(seconds), Math.Min)];

        Print("match.cpu_percent", costs.Average() / Frame * 100);

        // On a real host, matches begin at different times.
        new Random(1).Shuffle(costs);
        var (most, tooMany) = (0, (int)(Frame / costs.Average()) + 1);
        while (tooMany - most > 1)
        {
            var matches = (most + tooMany) / 2;
            if (AreInTime(costs, matches))
                most = matches;
            else
                tooMany = matches;
        }

        Print("matches.on_one_core", most, atLeast: 50);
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

    /// <summary>Plays all matches in turns. Returns the CPU time of each frame in seconds.</summary>
    private double[] Serve(double seconds)
    {
        var hosted = Enumerable.Range(0, Matches).Select(seed => new Hosted(traffic, joined, begin, seed)).ToArray();
        var costs = new double[(int)(seconds / Frame) * Matches];
        for (var i = 0; i < costs.Length; i++)
        {
            var before = CoreTime.Now;
            hosted[i % Matches].Step();
            costs[i] = CoreTime.Now - before;
        }

        foreach (var match in hosted)
            match.Dispose();

        return costs;
    }

    /// <summary>Whether nearly all frames are in time when one core runs those of so many matches one after the other.</summary>
    private static bool AreInTime(double[] costs, int matches)
    {
        var late = 0;
        var free = 0.0;
        for (var i = 0; i < costs.Length; i++)
        {
            var due = i * Frame / matches;
            free = Math.Max(free, due) + costs[i];
            late += free - due > Late ? 1 : 0;
        }

        return late <= costs.Length * MostLate;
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
