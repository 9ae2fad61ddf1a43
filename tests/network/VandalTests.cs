using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Borvane.Network;
using LiteNetLib;
using LiteNetLib.Layers;

namespace Borvane.Tests.Network;

/// <summary>Attacks on the server and its players with raw sockets.</summary>
public sealed class VandalTests : ILinkListener, IDisposable
{
    private static readonly IPAddress Elsewhere = IPAddress.Parse("127.0.0.2");

    private readonly List<int> heard = [];
    private readonly List<IDisposable> sockets = [];
    private readonly List<NetManager> vandals = [];
    private Transport server = null!;
    private int guests;

    public void Dispose()
    {
        foreach (var vandal in vandals)
            vandal.Stop();

        foreach (var socket in sockets)
            socket.Dispose();

        server.Stop();
    }

    void ILinkListener.Opened(Link link) => guests++;

    void ILinkListener.Received(Link link, ReadOnlySpan<byte> data, Channel channel) => heard.Add(data.Length);

    void ILinkListener.Closed(Link link) => guests--;

    [Fact]
    public void The_server_does_not_store_the_fragments_of_a_huge_packet()
    {
        Listen(new UdpTransport());
        var vandal = Connect();
        Until(() => guests == 1 && vandal.FirstPeer is { ConnectionState: ConnectionState.Connected });
        vandal.FirstPeer.Send(new byte[1_000_000], DeliveryMethod.ReliableOrdered);
        vandal.FirstPeer.Send(new byte[50_000], DeliveryMethod.ReliableOrdered);
        Until(() => heard.Count > 0);

        Assert.Equal([50_000], heard);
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
        Assert.Equal(0, guests);
    }

    [Fact]
    public void A_forged_connection_request_does_not_disconnect_a_player()
    {
        Listen(new UdpTransport());
        var player = Connect();
        Until(() => guests == 1 && player.FirstPeer is { ConnectionState: ConnectionState.Connected });
        var name = new IPEndPoint(Elsewhere, player.LocalPort);
        // Frees the address for the attacker, without the messages that would end the player's connection.
        player.Stop(sendDisconnectMessages: false);
        using var liar = new UdpClient(name);
        liar.Send(RequestToConnect(), new IPEndPoint(IPAddress.Loopback, server.Port));
        for (var watch = Stopwatch.StartNew(); watch.ElapsedMilliseconds < 200; Thread.Sleep(5))
            server.Poll(this);

        Assert.Equal(1, guests);
    }

    [Fact]
    public void Forged_packets_of_players_and_servers_are_ignored()
    {
        Listen(new UdpTransport());
        using var relay = new Relay(server.Port);
        var player = new Player("127.0.0.1", relay.Port);
        sockets.Add(player);
        Until(() => guests == 1 && player.IsIn);

        // All packet types of the transport library, including the end of a connection, and packets of the game such as its
        // goodbye.
        for (var kind = 0; kind <= byte.MaxValue; kind++)
        {
            foreach (var rest in (byte[][])[[], [6], [1, 0, 0, 0, 0], new byte[30]])
            {
                relay.SayToServer([(byte)kind, .. rest]);
                relay.SayToClient([(byte)kind, .. rest]);
            }
        }

        player.Say(new byte[7]);
        Until(() => heard.Count > 0);
        Assert.Equal([7], heard);
        Assert.Equal((1, true), (guests, player.IsIn));
    }

    [Fact]
    public void Packets_of_players_are_not_delayed_by_invalid_ones()
    {
        Listen(new UdpTransport());
        var player = Connect();
        var vandal = Connect();
        Until(() => guests == 2 && vandals.TrueForAll(one => one.FirstPeer is { ConnectionState: ConnectionState.Connected }));
        using var socket = new UdpClient(new IPEndPoint(Elsewhere, 0));
        var request = RequestToConnect();
        for (var i = 0; i < 200; i++)
        {
            socket.Send(request, new IPEndPoint(IPAddress.Loopback, server.Port));
            socket.Send([(byte)i], new IPEndPoint(IPAddress.Loopback, server.Port));
        }

        // The first 300 parts use up the library's spare packets. Then it throws at the last one, whose length has only one byte.
        var parts = Enumerable.Repeat<byte[]>([1, 0, 0x2F], 300).SelectMany(part => part);
        vandal.FirstPeer.Send([OwnWord.Merged, .. parts, 5, 0, OwnWord.Merged, 1, 0, 0x2E, 1], DeliveryMethod.Unreliable);
        vandal.ManualUpdate(5);
        player.FirstPeer.Send(new byte[7], DeliveryMethod.Unreliable);
        player.ManualUpdate(5);
        Thread.Sleep(100);
        server.Poll(this);
        Assert.Equal([7], heard);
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
                Knock(from);
            else
                Connect(from);
        }

        Until(() => overWebsocket || guests == 256);

        // A refused player tries again.
        Player? player = null;
        Until(() =>
        {
            if (player is null or { IsRefused: true })
                sockets.Add(player = new Player("127.0.0.1", server.Port, overWebsocket));

            return player.IsIn;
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
        var ears = new EventBasedNetListener();
        var vandal = new NetManager(ears, new OwnWord()) { IPv6Enabled = false, UnconnectedMessagesEnabled = true };
        vandals.Add(vandal);
        vandal.StartInManualMode(from ?? Elsewhere, IPAddress.IPv6None, 0);
        vandal.Connect(new IPEndPoint(IPAddress.Loopback, server.Port), []);
        ears.NetworkReceiveUnconnectedEvent += (server, reader, _) =>
        {
            vandal.DisconnectPeerForce(vandal.FirstPeer);
            vandal.Connect(new IPEndPoint(server.Address, server.Port), reader.GetRemainingBytesSpan());
        };
        return vandal;
    }

    /// <summary>Returns a valid first packet with a time in the future, which anybody can create.</summary>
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
    private void Knock(IPAddress from)
    {
        var socket = new TcpClient(new IPEndPoint(from, 0));
        sockets.Add(socket);
        socket.Connect(IPAddress.Loopback, server.Port);
    }

    private void Until(Func<bool> condition)
    {
        for (var watch = Stopwatch.StartNew(); !condition(); Thread.Sleep(5))
        {
            Assert.True(watch.Elapsed.TotalSeconds < 10, $"{guests} guests, heard {string.Join(' ', heard)}");
            server.Poll(this);
            server.Flush();
            foreach (var vandal in vandals)
            {
                vandal.PollEvents();
                vandal.ManualUpdate(5);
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

        public bool IsIn { get; private set; }

        public bool IsRefused { get; private set; }

        public void Say(byte[] words) => link!.Send(words, Channel.Reliable);

        public void Step()
        {
            transport.Poll(this);
            transport.Flush();
        }

        public void Dispose() => transport.Stop();

        void ILinkListener.Opened(Link opened)
        {
            link = opened;
            IsIn = true;
        }

        void ILinkListener.Received(Link from, ReadOnlySpan<byte> data, Channel channel)
        {
        }

        void ILinkListener.Closed(Link closed)
        {
            IsIn = false;
            IsRefused = true;
        }
    }

    /// <summary>
    /// Ends each packet with as many bytes as a real client does, but with zeros in place of the authentication tag. An unreliable
    /// packet that begins like a merged datagram is sent without the library's header.
    /// </summary>
    private sealed class OwnWord() : PacketLayerBase(sizeof(uint))
    {
        /// <summary>Of the second connection, as the first one only asks for the token.</summary>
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
