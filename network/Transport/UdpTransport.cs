using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using LiteNetLib;
using LiteNetLib.Utils;

namespace Borvane.Network;

/// <summary>Sends packets over UDP, which matches normally use.</summary>
public sealed class UdpTransport : Transport, INetEventListener
{
    /// <summary>
    /// Fragments of a large packet are kept until the last one arrives, which an attacker never sends. A client that joins a full
    /// match receives about ten.
    /// </summary>
    private const int MostFragments = 256;

    /// <summary>Packets read per poll: more than the socket buffers, but limited, so that a flood can't keep the server reading.</summary>
    private const int MostPackets = 10_000;

    /// <summary>Exceptions of the library per poll. More of them count as a flood, in which the server polls more often.</summary>
    private const int MostExceptions = 200;

    /// <summary>Datagrams a second that overflow the socket's buffer between two ticks: twice those of a full match.</summary>
    private const double Flood = 5000;

    /// <summary>
    /// The most milliseconds that one frame adds to the time since the last packet. While a debugger halts the program no packets are
    /// read, and the connections must not time out.
    /// </summary>
    private const double LongestFrame = 250;

    private static readonly TimeSpan CountFor = TimeSpan.FromMilliseconds(100);

    private readonly Queue<Link> closed = new();
    private readonly Doorway doorway = new();
    private NetManager? manager;
    private ServerSeal? serverSeal;
    private ILinkListener? listener;
    private long countedAt;
    private long updatedAt;
    private bool isFlooded;
    private string wanted = "";

    // The library would log a line for every invalid packet.
    static UdpTransport() => NetDebug.Logger = new SilentLogger();

    public override string TypeName => "Udp";

    public override bool IsFlooded => isFlooded;

    public override bool Listen(int port)
    {
        serverSeal = new ServerSeal();
        serverSeal.Manager = manager = Make(serverSeal);
        if (!Start(manager, IPAddress.Parse(BindAddress), port))
            return false;

        countedAt = updatedAt;
        Port = manager.LocalPort;
        return true;
    }

    public override void Connect(string host, int port, ReadOnlyMemory<byte> greeting = default)
    {
        Port = port;
        wanted = $"{host}:{port}";
        var seal = new ClientSeal();
        seal.Manager = manager = Make(seal);
        Start(manager, IPAddress.Any, port: 0);
        manager.Connect(host, port, NetDataWriter.FromBytes([.. greeting.Span, .. new byte[AddressProof.TokenLength]], copy: false));
    }

    public override void Poll(ILinkListener to)
    {
        listener = to;
        manager?.PollEvents();
        if (serverSeal is not null)
            ReadRest(serverSeal);

        while (closed.TryDequeue(out var link))
            to.Closed(link);

        listener = null;
        if (serverSeal is not null)
            LookForFlood(serverSeal);
    }

    public override void Flush()
    {
        var now = Stopwatch.GetTimestamp();
        manager?.ManualUpdate((float)Math.Min(Stopwatch.GetElapsedTime(updatedAt, now).TotalMilliseconds, LongestFrame));
        updatedAt = now;
    }

    public override void Stop()
    {
        manager?.Stop(sendDisconnectMessages: true);
        Port = 0;
    }

    void INetEventListener.OnConnectionRequest(ConnectionRequest request)
    {
        NetPeer? peer = null;
        if (doorway.Enter(request.RemoteEndPoint.Address, () => peer!.Disconnect()) is not { } guest)
        {
            // Without an answer the client tries again, and by then there may be room.
            request.RejectForce();
            return;
        }

        var greeting = request.Data.GetRemainingBytes();
        peer = request.Accept();
        var link = serverSeal!.Welcome(peer, guest);
        Open(peer, link);
        if (greeting.Length > 0)
            listener?.Received(link, greeting, Channel.Reliable);
    }

    void INetEventListener.OnPeerConnected(NetPeer peer)
    {
        // A server has opened the link already, in OnConnectionRequest.
        if (serverSeal is null)
            Open(peer, new UdpLink(peer));
    }

    /// <summary>The next poll reports it, because a link may also end while something is sent.</summary>
    void INetEventListener.OnPeerDisconnected(NetPeer? peer, DisconnectInfo disconnectInfo)
    {
        // There is no peer when the name of the server can't be resolved.
        var link = peer?.Tag as UdpLink;
        closed.Enqueue(link ?? (Link)new UnreachableLink(wanted));
        if (link?.Guest is { } guest)
            doorway.Leave(guest);
    }

    void INetEventListener.OnNetworkReceive(NetPeer peer, NetPacketReader reader, byte channelNumber, DeliveryMethod deliveryMethod) =>
        listener?.Received(
            (UdpLink)peer.Tag,
            reader.GetRemainingBytesSpan(),
            deliveryMethod == DeliveryMethod.ReliableOrdered ? Channel.Reliable : Channel.Unreliable);

    void INetEventListener.OnNetworkError(IPEndPoint endPoint, SocketError socketError)
    {
    }

    void INetEventListener.OnNetworkReceiveUnconnected(IPEndPoint remoteEndPoint, NetPacketReader reader, UnconnectedMessageType messageType)
    {
    }

    void INetEventListener.OnNetworkLatencyUpdate(NetPeer peer, int latency)
    {
    }

    private NetManager Make(Seal seal) => new(this, seal)
    {
        AutoRecycle = true,
        DisconnectTimeout = 10_000,
        IPv6Enabled = false,
        MaxConnectAttempts = 20,
        ReconnectDelay = ClientSeal.AskAgainAfter,
        MaxFragmentsCount = MostFragments,
        MaxPacketPerManualReceive = MostPackets,
    };

    /// <summary>
    /// Sends and receives on the world's thread. The library's own two threads would cost a server as much as the match itself,
    /// and on a client they would acknowledge each packet in a datagram of its own.
    /// </summary>
    private bool Start(NetManager starting, IPAddress address, int port)
    {
        updatedAt = Stopwatch.GetTimestamp();
        return starting.StartInManualMode(address, IPAddress.IPv6None, port);
    }

    /// <summary>
    /// Polls again until nothing is left: the library stops reading when a datagram makes it throw, and the packets of other players
    /// would wait for the next tick.
    /// </summary>
    private static void ReadRest(ServerSeal seal)
    {
        var before = 0;
        for (var i = 0; i < MostExceptions && seal.Heard != before && seal.Heard < MostPackets; i++)
        {
            before = seal.Heard;
            seal.Manager.PollEvents();
        }
    }

    private void LookForFlood(ServerSeal seal)
    {
        var passed = Stopwatch.GetElapsedTime(countedAt);
        if (passed < CountFor)
            return;

        isFlooded = seal.Heard > Flood * passed.TotalSeconds;
        seal.Heard = 0;
        countedAt = Stopwatch.GetTimestamp();
    }

    private void Open(NetPeer peer, UdpLink link)
    {
        peer.Tag = link;
        listener?.Opened(link);
    }

    private sealed class SilentLogger : INetLogger
    {
        public void WriteNet(NetLogLevel level, string str, params object[] args)
        {
        }
    }

    private sealed class UnreachableLink(string address) : Link
    {
        public override string Address => address;

        public override void Send(ReadOnlySpan<byte> data, Channel channel)
        {
        }

        public override void Close()
        {
        }
    }
}
