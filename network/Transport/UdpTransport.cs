using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using LiteNetLib;
using LiteNetLib.Utils;

namespace Borvane.Network;

/// <summary>Packets over UDP: the road that matches are played on.</summary>
public sealed class UdpTransport : Transport, INetEventListener
{
    /// <summary>
    /// The parts of a large packet wait in memory for the last one, which a vandal never sends. Ten carry what a newcomer to a
    /// full match is told.
    /// </summary>
    private const int MostFragments = 256;

    /// <summary>What a server reads in a tick: several times what 64 peers send, and no flood can hold the match.</summary>
    private const int MostPackets = 1000;

    /// <summary>A word that says no, as one without any would not be sent.</summary>
    private static readonly byte[] Refusal = [0];

    private readonly AddressProof proof;
    private readonly NetManager manager;
    private ILinkListener? listener;
    private byte[]? newcomersGreeting;
    private long lastUpdate;
    private string wanted = "";

    // The library would write a line for every packet of rubbish that strangers send.
    static UdpTransport() => NetDebug.Logger = new SilentLogger();

    public UdpTransport()
    {
        proof = new AddressProof();
        manager = new NetManager(this, proof)
        {
            AutoRecycle = true,
            DisconnectTimeout = 10_000,
            UpdateTime = 10,
            IPv6Enabled = false,
            MaxConnectAttempts = 20,
            ReconnectDelay = AddressProof.AskAgainAfter,
            MaxFragmentsCount = MostFragments,
            MaxPacketPerManualReceive = MostPackets,
        };
        proof.Manager = manager;
    }

    public override string TypeName => "Udp";

    /// <summary>A server receives and sends within its ticks: two threads beside them would cost as much as the match.</summary>
    public override bool Listen(int port)
    {
        proof.Listens = true;
        if (!manager.StartInManualMode(IPAddress.Parse(BindAddress), IPAddress.IPv6None, port))
            return false;

        lastUpdate = Stopwatch.GetTimestamp();
        Port = manager.LocalPort;
        return true;
    }

    public override void Connect(string host, int port, ReadOnlyMemory<byte> greeting = default)
    {
        Port = port;
        wanted = $"{host}:{port}";
        manager.Start();
        manager.Connect(host, port, NetDataWriter.FromBytes([.. greeting.Span, .. new byte[AddressProof.TokenLength]], copy: false));
    }

    public override void Poll(ILinkListener to)
    {
        listener = to;
        manager.PollEvents();
    }

    public override void Flush()
    {
        if (!proof.Listens)
        {
            manager.TriggerUpdate();
            return;
        }

        var now = Stopwatch.GetTimestamp();
        manager.ManualUpdate((float)Stopwatch.GetElapsedTime(lastUpdate, now).TotalMilliseconds);
        lastUpdate = now;
    }

    public override void Stop()
    {
        manager.Stop(sendDisconnectMessages: true);
        Port = 0;
    }

    void INetEventListener.OnConnectionRequest(ConnectionRequest request)
    {
        var peers = new List<NetPeer>();
        manager.GetConnectedPeers(peers);
        if (peers.Count < MostPeers && peers.Count(peer => peer.Address.Equals(request.RemoteEndPoint.Address)) < MostNeighbours)
            Accept(request);
        else
            request.RejectForce(Refusal);
    }

    void INetEventListener.OnPeerConnected(NetPeer peer)
    {
        var link = LinkOf(peer);
        listener?.Opened(link);
        if (link.TakeGreeting() is { Length: > 0 } greeting)
            listener?.Received(link, greeting, Channel.Reliable);
    }

    // A name without an address has no peer.
    void INetEventListener.OnPeerDisconnected(NetPeer? peer, DisconnectInfo disconnectInfo) =>
        listener?.Closed(peer is null ? new UnreachableLink(wanted) : LinkOf(peer));

    void INetEventListener.OnNetworkReceive(NetPeer peer, NetPacketReader reader, byte channelNumber, DeliveryMethod deliveryMethod) =>
        listener?.Received(
            LinkOf(peer),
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

    /// <summary>Whoever is accepted is connected before this returns.</summary>
    private void Accept(ConnectionRequest request)
    {
        newcomersGreeting = request.Data.GetRemainingBytes();
        request.Accept();
        newcomersGreeting = null;
    }

    private UdpLink LinkOf(NetPeer peer) => (UdpLink)(peer.Tag ??= new UdpLink(peer, newcomersGreeting));

    private sealed class UdpLink(NetPeer peer, byte[]? greeting = null) : Link
    {
        // Built once: the peer makes the text anew at each call.
        private readonly string address = $"{peer.Address}:{peer.Port}";

        public override string Address => address;

        /// <summary>What came along with the request to connect; once.</summary>
        public byte[]? TakeGreeting()
        {
            var taken = greeting;
            greeting = null;
            return taken;
        }

        public override void Send(ReadOnlySpan<byte> data, Channel channel)
        {
            if (channel == Channel.Unreliable)
                peer.Send(data, DeliveryMethod.Unreliable);
            else if (peer.GetPacketsCountInReliableQueue(0, ordered: true) < MostWaiting)
                peer.Send(data, DeliveryMethod.ReliableOrdered);
            else
                Close();
        }

        public override void Close() => peer.Disconnect();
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
