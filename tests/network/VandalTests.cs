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
        Until(() => guests == 1);
        vandal.Send(new byte[1_000_000], DeliveryMethod.ReliableOrdered);
        vandal.Send(new byte[50_000], DeliveryMethod.ReliableOrdered);
        Until(() => heard.Count > 0);

        Assert.Equal([50_000], heard);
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

    private NetPeer Connect()
    {
        var vandal = new NetManager(new EventBasedNetListener()) { IPv6Enabled = false };
        vandals.Add(vandal);
        vandal.Start(Elsewhere, IPAddress.IPv6None, 0);
        return vandal.Connect(new IPEndPoint(IPAddress.Loopback, server.Port), "");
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
        }
    }
}
