using System.Diagnostics;
using Borvane.Client.Flow;
using Borvane.Client.Match.Entrance;
using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Network;
using Borvane.Tests;
using WQZ;

namespace Borvane.Bench;

/// <summary>
/// Measures the resources of one server: the real program, with twenty characters, sixteen of them controlled by clients over
/// UDP.
/// </summary>
public sealed class ServerBench : Bench
{
    private const int People = 16;
    private const int FirstPort = 24_770;

    /// <summary>Seconds for the clients to start, and for the server's lobby and countdown.</summary>
    private const double LongestWait = 120;

    /// <summary>Seconds of play until the JIT compiler has optimized the server.</summary>
    private const int WarmUp = 30;

    public override string Name => "server";

    public override void Run(BenchOptions options)
    {
        var seconds = options.Get("seconds", 30);
        using var ports = ClaimedPorts.From(FirstPort);
        using var server = new TwentyServer(ports.First);
        var people = Enumerable.Range(0, People).Select(seed => new Person(ports.First, seed)).ToArray();
        try
        {
            if (!SpinWait.SpinUntil(() => Array.TrueForAll(people, person => person.Plays), TimeSpan.FromSeconds(LongestWait)))
                throw new TimeoutException($"Only {people.Count(person => person.Plays)} of {People} clients have joined the match.");

            Thread.Sleep(TimeSpan.FromSeconds(WarmUp));
            var before = server.CoreSeconds;
            var clock = Stopwatch.StartNew();
            Thread.Sleep(TimeSpan.FromSeconds(seconds));
            Print("server.core_percent", (server.CoreSeconds - before) / clock.Elapsed.TotalSeconds * 100, atMost: 1.7);
            Print("server.private_mb", server.PrivateMegabytes, atMost: 60);
        }
        finally
        {
            foreach (var person in people)
                person.Dispose();
        }
    }

    /// <summary>A client on its own thread. Its player runs around and fires, but at nobody, so that all stay alive.</summary>
    private sealed class Person : IDisposable
    {
        private const double Patience = 0.4;

        private readonly Random random;
        private readonly World world;
        private readonly Thread thread;
        private double steeredAt;

        public Person(int port, int seed)
        {
            random = new Random(seed);
            world = new World(new WorldOptions
            {
                Arguments = ["game"],
                Content = GameContent.All,
                Scenes = StraightIntoMatch.Fights,
                Templates = ClientScenes.Templates,
            });
            world.Updates.Add(_ => Steer());
            GameMatch.BeginClient(world, new TransportSet(), new("127.0.0.1", port));
            thread = new Thread(() => ProgramLoop.Turn(world)) { IsBackground = true };
            thread.Start();
        }

        public bool Plays { get; private set; }

        public void Dispose()
        {
            world.Post(world.Quit);
            thread.Join();
            world.Dispose();
        }

        private void Steer()
        {
            if (world.Clock.Time - steeredAt < Patience || !ServiceLocator.TryResolve<PlayerManager>(out var players) || players.PlayerEntity.Value is not { } own)
                return;

            Plays = true;
            steeredAt = world.Clock.Time;
            var (x, y) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            own.PlayerInput.Set(
                new(x, y),
                own.Position + new Vector3(x, 0, y) * 5,
                own.CurrentAmmo.Value < 1 ? CharacterActions.Reload : random.Next(2) == 0 ? CharacterActions.Attack : CharacterActions.None);
        }
    }
}
