using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Borvane.Network;
using LiteNetLib;

namespace Borvane.Tests.Network;

/// <summary>Those who come with sockets of their own, to harm the server and everybody on it.</summary>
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
    public void Nobody_makes_the_server_keep_the_parts_of_a_huge_packet()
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
    public void Who_lies_about_his_address_gets_no_connection_and_turns_the_server_on_nobody()
    {
        Listen(new UdpTransport());
        using var socket = new UdpClient(new IPEndPoint(Elsewhere, 0)) { Client = { ReceiveTimeout = 200 } };
        var request = RequestToConnect();
        for (var i = 0; i < 100; i++)
            socket.Send(request, new IPEndPoint(IPAddress.Loopback, server.Port));

        server.Poll(this);

        // What the one who is named in place of the sender would get.
        var answered = 0;
        IPEndPoint? from = null;
        try
        {
            while (true)
                answered += socket.Receive(ref from).Length;
        }
        catch (SocketException)
        {
            // Nothing more comes.
        }

        Assert.InRange(answered, 1, 100 * request.Length);
        Assert.Equal(0, guests);
    }

    [Fact]
    public void Nobody_sends_a_player_away_by_asking_to_connect_in_his_name()
    {
        Listen(new UdpTransport());
        var player = Connect();
        Until(() => guests == 1 && player.FirstPeer is { ConnectionState: ConnectionState.Connected });
        var name = new IPEndPoint(Elsewhere, player.LocalPort);
        // Frees the address for the liar, as a player who just sits there does not.
        player.Stop(sendDisconnectMessages: false);
        using var liar = new UdpClient(name);
        liar.Send(RequestToConnect(), new IPEndPoint(IPAddress.Loopback, server.Port));
        for (var watch = Stopwatch.StartNew(); watch.ElapsedMilliseconds < 200; Thread.Sleep(5))
            server.Poll(this);

        Assert.Equal(1, guests);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nobody_shuts_others_out_by_knocking_again_and_again(bool overWebsocket)
    {
        Listen(overWebsocket ? new WebSocketTransport() : new UdpTransport());
        for (var i = 0; i < 70; i++)
        {
            if (overWebsocket)
                Knock();
            else
                Connect();
        }

        Until(() => overWebsocket || guests == 32);
        var before = guests;
        Transport player = overWebsocket ? new WebSocketTransport() : new UdpTransport();
        player.Connect("127.0.0.1", server.Port);
        Until(() => guests > before);
        player.Stop();
    }

    private void Listen(Transport transport)
    {
        server = transport;
        server.BindAddress = "0.0.0.0";
        Assert.True(server.Listen(0));
    }

    /// <summary>Asks to connect, and again with the token that this brings.</summary>
    private NetManager Connect()
    {
        var ears = new EventBasedNetListener();
        var vandal = new NetManager(ears) { IPv6Enabled = false, UnconnectedMessagesEnabled = true };
        vandals.Add(vandal);
        vandal.Start(Elsewhere, IPAddress.IPv6None, 0);
        vandal.Connect(new IPEndPoint(IPAddress.Loopback, server.Port), []);
        ears.NetworkReceiveUnconnectedEvent += (from, reader, _) =>
        {
            vandal.DisconnectPeerForce(vandal.FirstPeer);
            vandal.Connect(new IPEndPoint(from.Address, from.Port), reader.GetRemainingBytesSpan());
        };
        return vandal;
    }

    /// <summary>A well-formed first packet, as anybody can write it, from a time to come.</summary>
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

    /// <summary>Comes to the door and says nothing.</summary>
    private void Knock()
    {
        var socket = new TcpClient(new IPEndPoint(Elsewhere, 0));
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
                vandal.PollEvents();
        }
    }
}
