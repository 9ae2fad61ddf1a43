using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Borvane.Engine;
using Borvane.Network;
using Borvane.Tests;

namespace Borvane.Bench;

/// <summary>Rubbish and lies from strangers and from an admitted client, while honest clients play on.</summary>
public sealed class HostileBench : Bench
{
    private const int Honest = 4;

    private readonly Random random = new(7);
    private readonly List<byte[]> overheard = [];
    private long sent;

    public override string Name => "hostile";

    public override void Run(BenchOptions options)
    {
        var exceptions = 0;
        using var server = NewWorld();
        server.Log.Written += line => exceptions += line.Level == LogLevel.Exception ? 1 : 0;
        var network = server.Run(() => NetworkManager.Instance!);
        var port = 30_000;
        while (!server.Run(() => network.Server.Start(port)))
            port += 2;

        network.Server.ClientStarted += connection =>
            network.Objects.Spawn(network.Objects.Make(Runner.Circling), connection);
        var clients = Enumerable.Range(0, Honest).Select(_ => Join(port)).ToArray();
        Play(server, clients, 1);

        var liars = 0;
        var disconnected = 0;
        foreach (var client in clients)
            client.Run(() => NetworkManager.Instance!.Client.ConnectionStateChanged += state => disconnected += state == LocalConnectionState.Stopped ? 1 : 0);

        AppDomain.CurrentDomain.FirstChanceException += Count;
        GC.Collect();
        var before = GC.GetTotalMemory(forceFullCollection: true);
        var watch = Stopwatch.StartNew();
        using var stranger = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        var liar = new Liar(port);
        while (watch.Elapsed.TotalSeconds < options.Get("seconds", 20))
        {
            for (var i = 0; i < 600; i++)
                SendRubbish(stranger, port);

            if (liar.Lie(random, 200, ref sent))
            {
                liars++;
                liar.Dispose();
                liar = new Liar(port);
            }

            Play(server, clients, 1 / 60.0);
        }

        AppDomain.CurrentDomain.FirstChanceException -= Count;
        liar.Dispose();
        Print("packets.sent", sent, atLeast: 1_000_000 * Math.Min(1, options.Get("seconds", 20) / 20));
        Print("exceptions.in_receive_path", exceptions, atMost: 0);
        Print("honest.disconnects", disconnected, atMost: 0);
        Print("liars.disconnected", liars, atLeast: 1);
        Print("memory.growth_mb", (GC.GetTotalMemory(forceFullCollection: true) - before) / 1e6, atMost: 10);
        foreach (var client in clients)
            client.Dispose();

        void Count(object? sender, System.Runtime.ExceptionServices.FirstChanceExceptionEventArgs thrown)
        {
            // The liars' own sockets may fail; what counts is thrown while a server reads.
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

    private static void Play(World server, World[] clients, double seconds)
    {
        for (var left = seconds; left > 0; left -= 1 / 60.0)
        {
            server.Step(1 / 60.0);
            foreach (var client in clients)
                client.Step(1 / 60.0);

            if (seconds >= 1)
                Thread.Sleep(1);
        }
    }

    private void SendRubbish(Socket from, int port)
    {
        var packet = new byte[random.Next(1, 1200)];
        random.NextBytes(packet);
        // The low bits name the transport's own packet types: make every one of them likely.
        packet[0] = (byte)random.Next(32);
        from.SendTo(packet, new IPEndPoint(IPAddress.Loopback, port));
        sent++;
        if (overheard.Count < 100)
        {
            overheard.Add(packet);
            return;
        }

        from.SendTo(overheard[random.Next(100)], new IPEndPoint(IPAddress.Loopback, port));
        sent++;
    }

    /// <summary>A client that shakes hands like any other and then sends what no honest one would.</summary>
    private sealed class Liar : ILinkListener, IDisposable
    {
        private readonly UdpTransport road = new();
        private readonly byte[] packet = new byte[1000];
        private Link? link;
        private bool isClosed;

        public Liar(int port)
        {
            road.Connect("127.0.0.1", port);
        }

        /// <summary>Sends lies; true once the server has had enough.</summary>
        public bool Lie(Random random, int count, ref long sent)
        {
            road.Poll(this);
            for (var i = 0; i < count && link is not null && !isClosed; i++)
            {
                var length = random.Next(1, packet.Length);
                random.NextBytes(packet.AsSpan(0, length));
                packet[0] = (byte)random.Next(16);
                link.Send(packet.AsSpan(0, length), random.Next(4) == 0 ? Channel.Reliable : Channel.Unreliable);
                sent++;
            }

            return isClosed;
        }

        public void Opened(Link opened)
        {
            link = opened;
            var writer = new ByteWriter();
            writer.WriteByte(1);
            writer.WriteUnsigned(NetworkManager.Protocol);
            using var world = NewWorld();
            writer.WriteUnsigned(world.Run(() => NetworkManager.Instance!.ContentHash));
            link.Send(writer.Written, Channel.Reliable);
        }

        public void Received(Link from, ReadOnlySpan<byte> data, Channel channel)
        {
        }

        public void Closed(Link closed) => isClosed = true;

        public void Dispose() => road.Stop();
    }
}
