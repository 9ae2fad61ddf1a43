using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Runtime.ExceptionServices;
using Borvane.Engine;
using Borvane.Network;
using Borvane.Tests;

namespace Borvane.Bench;

/// <summary>
/// Strangers and accepted clients send random bytes, replayed packets and forged messages, while honest clients play on.
/// </summary>
public sealed class HostileBench : Bench
{
    private const int Honest = 4;
    private const int PacketsASecond = 60_000;
    private const double Frame = 1 / 60.0;

    private readonly Random random = new(7);
    private readonly Series ticks = new();
    private long sent;

    public override string Name => "hostile";

    public override void Run(BenchOptions options)
    {
        using var server = NewWorld();
        var network = server.Run(() => NetworkManager.Instance!);
        var port = 30_000;
        while (!server.Run(() => network.Server.Start(port)))
            port += 2;

        network.Server.ClientStarted += connection => network.Objects.Spawn(network.Objects.Make(Runner.Circling), connection);
        using var relay = new Relay(port);
        var clients = Enumerable.Range(0, Honest).Select(i => Join(i == 0 ? relay.Port : port)).ToArray();
        for (var frame = 0; frame < 120; frame++)
        {
            Play(server, clients);
            Thread.Sleep(1);
        }

        var exceptions = 0;
        var disconnects = 0;
        var liars = 0;
        foreach (var client in clients)
            client.Run(() => NetworkManager.Instance!.Client.ConnectionStateChanged += state => disconnects += state == LocalConnectionState.Stopped ? 1 : 0);

        server.Log.Written += line => exceptions += line.Level == LogLevel.Exception ? 1 : 0;
        AppDomain.CurrentDomain.FirstChanceException += Count;
        var seconds = options.Get("seconds", 20);
        var strangers = new Thread(() => Harass(relay, port, seconds));
        strangers.Start();
        var liar = new Liar(port, network.ContentHash);
        var before = 0L;
        for (var watch = Stopwatch.StartNew(); watch.Elapsed.TotalSeconds < seconds;)
        {
            // Measured once the packet pools have reached their full size.
            if (before == 0 && watch.Elapsed.TotalSeconds > seconds / 2)
                before = GC.GetTotalMemory(forceFullCollection: true);

            var frame = Stopwatch.GetTimestamp();
            Interlocked.Add(ref sent, liar.Lie(random, 200));
            if (liar.IsClosed)
            {
                liars++;
                liar.Dispose();
                liar = new Liar(port, network.ContentHash);
            }

            Play(server, clients);
            var rest = Frame - Stopwatch.GetElapsedTime(frame).TotalSeconds;
            if (rest > 0)
                Thread.Sleep(TimeSpan.FromSeconds(rest));
        }

        strangers.Join();
        AppDomain.CurrentDomain.FirstChanceException -= Count;
        liar.Dispose();
        Print("packets.sent", sent, atLeast: 1_000_000 * Math.Min(1, seconds / 20));
        Print("exceptions.in_receive_path", exceptions, atMost: 0);
        Print("honest.disconnects", disconnects + Honest - clients.Count(client => client.Run(() => NetworkManager.Instance!.IsClient)), atMost: 0);
        Print("liars.disconnected", liars, atLeast: 1);
        Print("memory.growth_mb", (GC.GetTotalMemory(forceFullCollection: true) - before) / 1e6, atMost: 10);
        Print("server.frame_ms_p99", ticks.Percentile(99));
        foreach (var client in clients)
            client.Dispose();

        void Count(object? sender, FirstChanceExceptionEventArgs thrown)
        {
            // The cheaters' own sockets may fail. Only exceptions on the server count.
            if (World.CurrentOrNone == server)
                exceptions++;
        }
    }

    private static World NewWorld()
    {
        var world = new World();
        world.Run(() => world.Place(new SceneObject("network")).Add(new NetworkManager { Templates = [Runner.Circling] }));
        return world;
    }

    private static World Join(int port)
    {
        var world = NewWorld();
        world.Run(() => NetworkManager.Instance!.Client.Start("127.0.0.1", port));
        return world;
    }

    private void Play(World server, World[] clients)
    {
        var start = Stopwatch.GetTimestamp();
        server.Step(Frame);
        ticks.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        foreach (var client in clients)
            client.Step(Frame);
    }

    /// <summary>
    /// Sends random bytes and recorded packets from a stranger's address, and some recorded packets again from the honest
    /// client's.
    /// </summary>
    private void Harass(Relay relay, int port, double seconds)
    {
        var random = new Random(8);
        var rubbish = new byte[1400];
        var server = new IPEndPoint(IPAddress.Loopback, port);
        using var stranger = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        var count = 0;
        for (var watch = Stopwatch.StartNew(); watch.Elapsed.TotalSeconds < seconds;)
        {
            if (count > watch.Elapsed.TotalSeconds * PacketsASecond)
            {
                Thread.Sleep(1);
                continue;
            }

            for (var i = 0; i < 20; i++)
            {
                var packet = rubbish.AsSpan(0, random.Next(1, rubbish.Length));
                random.NextBytes(packet);
                // The low bits select the packet type of the transport: makes all types likely.
                packet[0] = (byte)random.Next(32);
                stranger.SendTo(packet, SocketFlags.None, server);
                stranger.SendTo(relay.Overheard(random), server);
            }

            relay.SendToServer(relay.Overheard(random));
            count += 41;
        }

        Interlocked.Add(ref sent, count);
    }
}
