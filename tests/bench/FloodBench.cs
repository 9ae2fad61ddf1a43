using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Borvane.Engine;
using Borvane.Network;
using Borvane.Tests;

namespace Borvane.Bench;

/// <summary>
/// Strangers send as much as their connection allows, from many addresses. Measures whether the players notice it.
/// </summary>
public sealed class FloodBench : Bench
{
    private const int Honest = 4;
    private const int FirstPort = 30_200;

    /// <summary>Connection requests a second, and as many datagrams of random bytes.</summary>
    private const int OfEach = 30_000;

    private readonly List<World> worlds = [];
    private readonly List<Thread> threads = [];
    private int disconnects;

    public override string Name => "hostile";

    public override void Run(BenchOptions options)
    {
        var seconds = options.Get("seconds", 20) / 2;
        var port = FirstPort;
        var server = Add(network =>
        {
            network.Server.ClientStarted += connection => network.Objects.Spawn(network.Objects.Make(Runner.Circling), connection);
            while (!network.Server.Start(port))
                port += 2;
        });
        var clients = Enumerable.Range(0, Honest).Select(_ => Add(network => network.Client.Start("127.0.0.1", port))).ToArray();
        Thread.Sleep(TimeSpan.FromSeconds(3));
        foreach (var client in clients)
            client.Post(() => NetworkManager.Instance!.Client.ConnectionStateChanged += _ => disconnects++);

        var calm = Play(server, clients, seconds);
        var flood = new Thread(() => Flood(port, seconds));
        flood.Start();
        var flooded = Play(server, clients, seconds);
        flood.Join();
        Print("calm.corrections_per_minute", calm.Corrections);
        Print("flood.corrections_per_minute", flooded.Corrections, atMost: calm.Corrections + 6);
        Print("flood.disconnects", disconnects, atMost: 0);
        Print("flood.core_percent", flooded.Busy * 100);
        foreach (var world in worlds)
            world.Post(world.Quit);

        threads.ForEach(thread => thread.Join());
        worlds.ForEach(world => world.Dispose());
    }

    /// <summary>Starts a program on a thread of its own, with its own frame rate, as if it ran on another machine.</summary>
    private World Add(Action<NetworkManager> begin)
    {
        var world = new World();
        world.Run(() => begin(world.Place(new SceneObject("network")).Add(new NetworkManager { Templates = [Runner.Circling] })));
        var thread = new Thread(() => ProgramLoop.Turn(world)) { IsBackground = true };
        thread.Start();
        worlds.Add(world);
        threads.Add(thread);
        return world;
    }

    private static (double Corrections, double Busy) Play(World server, World[] clients, double seconds)
    {
        var corrections = clients.Sum(CountCorrections);
        var busy = Ask(server, () => CoreTime.Now);
        Thread.Sleep(TimeSpan.FromSeconds(seconds));
        return ((clients.Sum(CountCorrections) - corrections) / (double)Honest / seconds * 60, (Ask(server, () => CoreTime.Now) - busy) / seconds);
    }

    private static int CountCorrections(World client) => Ask(client, () => NetworkManager.Instance!.Objects.Spawned.Values
        .SelectMany(each => each.Components).OfType<Runner>().Where(runner => runner.IsOwner).Sum(runner => runner.Corrections));

    private static T Ask<T>(World world, Func<T> read)
    {
        var result = new TaskCompletionSource<T>();
        world.Post(() => result.SetResult(read()));
        return result.Task.Result;
    }

    private void Flood(int port, double seconds)
    {
        var server = new IPEndPoint(IPAddress.Loopback, port);
        var strangers = Enumerable.Range(2, 50).Select(host => new UdpClient(new IPEndPoint(IPAddress.Parse($"127.0.0.{host}"), 0)).Client).ToArray();
        var random = new Random(9);
        var request = new byte[80];
        var rubbish = new byte[400];
        var count = 0;
        for (var watch = Stopwatch.StartNew(); watch.Elapsed.TotalSeconds < seconds;)
        {
            if (count > watch.Elapsed.TotalSeconds * OfEach)
            {
                Thread.Sleep(1);
                continue;
            }

            random.NextBytes(request);
            request[0] = 6;
            random.NextBytes(rubbish);
            var stranger = strangers[count++ % strangers.Length];
            stranger.SendTo(request, server);
            stranger.SendTo(rubbish, server);
        }

        Print("flood.packets_per_s", 2 * count / seconds, atLeast: 1.9 * OfEach);
        foreach (var stranger in strangers)
            stranger.Dispose();
    }
}
