using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Borvane.Network;
using LiteNetLib;
using LiteNetLib.Layers;

namespace Borvane.Tests.Network;

/// <summary>Attacks on the server and its players with raw sockets.</summary>
public sealed class SocketAttackTests : ILinkListener, IDisposable
{
    private static readonly IPAddress Elsewhere = IPAddress.Parse("127.0.0.2");

    private readonly List<int> received = [];
    private readonly List<IDisposable> sockets = [];
    private readonly List<NetManager> clients = [];
    private Transport server = null!;
    private int connections;

    public void Dispose()
    {
        foreach (var client in clients)
            client.Stop();

        foreach (var socket in sockets)
            socket.Dispose();

        server.Stop();
    }

    void ILinkListener.Opened(Link link) => connections++;

    void ILinkListener.Received(Link link, ReadOnlySpan<byte> data, Channel channel) => received.Add(data.Length);

    void ILinkListener.Closed(Link link) => connections--;

    [Fact]
    public void The_server_does_not_store_the_fragments_of_a_huge_packet()
    {
        Listen(new UdpTransport());
        var client = Connect();
        Until(() => connections == 1 && client.FirstPeer is { ConnectionState: ConnectionState.Connected });
        client.FirstPeer.Send(new byte[1_000_000], DeliveryMethod.ReliableOrdered);
        client.FirstPeer.Send(new byte[50_000], DeliveryMethod.ReliableOrdered);
        Until(() => received.Count > 0);

        Assert.Equal([50_000], received);
    }

    [Fact]
    public void A_forged_address_gets_no_connection_and_no_amplified_response()
    {
        Listen(new UdpTransport());
        using var socket = new UdpClient(new IPEndPoint(Elsewhere, 0)) { Client = { ReceiveTimeout = 200 } };
        var request = RequestToConnect();
        for (var i = 0; i < 100; i++)
            socket.Send(request, new IPEndPoint(IPAddress.Loopback, server.Port));

        server.Poll(this);

        // Counts the bytes that the owner of the forged sender address would receive.
        var answered = 0;
        IPEndPoint? from = null;
        try
        {
            while (true)
                answered += socket.Receive(ref from).Length;
        }
        catch (SocketException)
        {
            // No more packets arrive.
        }

        Assert.InRange(answered, 1, 100 * request.Length);
        Assert.Equal(0, connections);
    }

    [Fact]
    public void A_forged_connection_request_does_not_disconnect_a_player()
    {
        Listen(new UdpTransport());
        var player = Connect();
        Until(() => connections == 1 && player.FirstPeer is { ConnectionState: ConnectionState.Connected });
        var name = new IPEndPoint(Elsewhere, player.LocalPort);
        // Frees the address for the attacker, without the messages that would end the player's connection.
        player.Stop(sendDisconnectMessages: false);
        using var attacker = new UdpClient(name);
        attacker.Send(RequestToConnect(), new IPEndPoint(IPAddress.Loopback, server.Port));
        for (var watch = Stopwatch.StartNew(); watch.ElapsedMilliseconds < 200; Thread.Sleep(5))
            server.Poll(this);

        Assert.Equal(1, connections);
    }

    [Fact]
    public void Forged_packets_of_players_and_servers_are_ignored()
    {
        Listen(new UdpTransport());
        using var relay = new Relay(server.Port);
        var player = new Player("127.0.0.1", relay.Port);
        sockets.Add(player);
        Until(() => connections == 1 && player.IsConnected);

        // All packet types of the transport library, including the end of a connection, and packets of the game such as its
        // goodbye.
        for (var kind = 0; kind <= byte.MaxValue; kind++)
        {
            foreach (var rest in (byte[][])[[], [6], [1, 0, 0, 0, 0], new byte[30]])
            {
                relay.SendToServer([(byte)kind, .. rest]);
                relay.SendToClient([(byte)kind, .. rest]);
            }
        }

        player.Send(new byte[7]);
        Until(() => received.Count > 0);
        Assert.Equal([7], received);
        Assert.Equal((1, true), (connections, player.IsConnected));
    }

    [Fact]
    public void Packets_of_players_are_not_delayed_by_invalid_ones()
    {
        Listen(new UdpTransport());
        var player = Connect();
        var attacker = Connect();
        Until(() => connections == 2 && clients.TrueForAll(one => one.FirstPeer is { ConnectionState: ConnectionState.Connected }));
        using var socket = new UdpClient(new IPEndPoint(Elsewhere, 0));
        var request = RequestToConnect();
        for (var i = 0; i < 200; i++)
        {
            socket.Send(request, new IPEndPoint(IPAddress.Loopback, server.Port));
            socket.Send([(byte)i], new IPEndPoint(IPAddress.Loopback, server.Port));
        }

        // The first 300 parts use up the library's spare packets. Then it throws at the last one, whose length has only one byte.
        var parts = Enumerable.Repeat<byte[]>([1, 0, 0x2F], 300).SelectMany(part => part);
        attacker.FirstPeer.Send([FakeTagLayer.Merged, .. parts, 5, 0, FakeTagLayer.Merged, 1, 0, 0x2E, 1], DeliveryMethod.Unreliable);
        attacker.ManualUpdate(5);
        player.FirstPeer.Send(new byte[7], DeliveryMethod.Unreliable);
        player.ManualUpdate(5);
        Thread.Sleep(100);
        server.Poll(this);
        Assert.Equal([7], received);
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void Repeated_connections_do_not_lock_others_out(bool overWebsocket, bool isNeighbour)
    {
        Listen(overWebsocket ? new WebSocketTransport() : new UdpTransport());
        var from = isNeighbour ? IPAddress.Loopback : Elsewhere;
        for (var i = 0; i < 262; i++)
        {
            if (overWebsocket)
                OpenSocket(from);
            else
                Connect(from);
        }

        Until(() => overWebsocket || connections == 256);

        // A refused player tries again.
        Player? player = null;
        Until(() =>
        {
            if (player is null or { IsRefused: true })
                sockets.Add(player = new Player("127.0.0.1", server.Port, overWebsocket));

            return player.IsConnected;
        });
    }

    private void Listen(Transport transport)
    {
        server = transport;
        server.BindAddress = "0.0.0.0";
        Assert.True(server.Listen(0));
    }

    /// <summary>Requests a connection, and repeats the request with the token from the server.</summary>
    private NetManager Connect(IPAddress? from = null)
    {
        var events = new EventBasedNetListener();
        var client = new NetManager(events, new FakeTagLayer()) { IPv6Enabled = false, UnconnectedMessagesEnabled = true };
        clients.Add(client);
        client.StartInManualMode(from ?? Elsewhere, IPAddress.IPv6None, 0);
        client.Connect(new IPEndPoint(IPAddress.Loopback, server.Port), []);
        events.NetworkReceiveUnconnectedEvent += (server, reader, _) =>
        {
            client.DisconnectPeerForce(client.FirstPeer);
            client.Connect(new IPEndPoint(server.Address, server.Port), reader.GetRemainingBytesSpan());
        };
        return client;
    }

    /// <summary>Returns the first packet of a real client. Any program can create one.</summary>
    private static byte[] RequestToConnect()
    {
        using var witness = new UdpClient(new IPEndPoint(IPAddress.Loopback, 0));
        var honest = new UdpTransport();
        honest.Connect("127.0.0.1", ((IPEndPoint)witness.Client.LocalEndPoint!).Port);
        IPEndPoint? from = null;
        var request = witness.Receive(ref from);
        honest.Stop();
        return request;
    }

    /// <summary>Opens a connection and sends nothing.</summary>
    private void OpenSocket(IPAddress from)
    {
        var socket = new TcpClient(new IPEndPoint(from, 0));
        sockets.Add(socket);
        socket.Connect(IPAddress.Loopback, server.Port);
    }

    private void Until(Func<bool> condition)
    {
        for (var watch = Stopwatch.StartNew(); !condition(); Thread.Sleep(5))
        {
            Assert.True(watch.Elapsed.TotalSeconds < 10, $"{connections} connections, received {string.Join(' ', received)}");
            server.Poll(this);
            server.Flush();
            foreach (var client in clients)
            {
                client.PollEvents();
                client.ManualUpdate(5);
            }

            foreach (var player in sockets.OfType<Player>())
                player.Step();
        }
    }

    /// <summary>A player with the game's real transport.</summary>
    private sealed class Player : ILinkListener, IDisposable
    {
        private readonly Transport transport;
        private Link? link;

        public Player(string host, int port, bool overWebsocket = false)
        {
            transport = overWebsocket ? new WebSocketTransport() : new UdpTransport();
            transport.Connect(host, port);
        }

        public bool IsConnected { get; private set; }

        public bool IsRefused { get; private set; }

        public void Send(byte[] words) => link!.Send(words, Channel.Reliable);

        public void Step()
        {
            transport.Poll(this);
            transport.Flush();
        }

        public void Dispose() => transport.Stop();

        void ILinkListener.Opened(Link opened)
        {
            link = opened;
            IsConnected = true;
        }

        void ILinkListener.Received(Link from, ReadOnlySpan<byte> data, Channel channel)
        {
        }

        void ILinkListener.Closed(Link closed)
        {
            IsConnected = false;
            IsRefused = true;
        }
    }

    /// <summary>
    /// Ends each packet with as many bytes as a real client does, but with zeros in place of the authentication tag. An unreliable
    /// packet that begins like a merged datagram is sent without the library's header.
    /// </summary>
    private sealed class FakeTagLayer() : PacketLayerBase(sizeof(uint))
    {
        /// <summary>The first byte of merged packets of the second connection. The first one only requests the token.</summary>
        public const byte Merged = 0x2D;

        public override void ProcessInboundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int length) => length -= sizeof(uint);

        public override void ProcessOutBoundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int offset, ref int length)
        {
            if (data[offset] == 0x20 && data[offset + 1] == Merged)
            {
                offset++;
                length--;
            }

            data.AsSpan(offset + length, sizeof(uint)).Clear();
            length += sizeof(uint);
        }
    }
}
