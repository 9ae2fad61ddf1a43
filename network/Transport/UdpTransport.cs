using System.Net;
using System.Net.Sockets;
using LiteNetLib;

namespace Borvane.Network;

/// <summary>Packets over UDP: the road that matches are played on.</summary>
public sealed class UdpTransport : Transport, INetEventListener
{
    /// <summary>
    /// The parts of a large packet wait in memory for the last one, which a vandal never sends. Ten carry what a newcomer to a
    /// full match is told.
    /// </summary>
    private const int MostFragments = 256;

    private readonly NetManager manager;
    private ILinkListener? listener;
    private string wanted = "";

    // The library would write a line for every packet of rubbish that strangers send.
    static UdpTransport() => NetDebug.Logger = new SilentLogger();

    public UdpTransport()
    {
        manager = new NetManager(this)
        {
            AutoRecycle = true,
            DisconnectTimeout = 10_000,
            UpdateTime = 10,
            IPv6Enabled = false,
            MaxConnectAttempts = 20,
            ReconnectDelay = 250,
            MaxFragmentsCount = MostFragments,
        };
    }

    public override string TypeName => "Udp";

    public override bool Listen(int port)
    {
        if (!manager.Start(IPAddress.Parse(BindAddress), IPAddress.IPv6None, port))
            return false;

        Port = manager.LocalPort;
        return true;
    }

    public override void Connect(string host, int port)
    {
        Port = port;
        wanted = $"{host}:{port}";
        manager.Start();
        manager.Connect(host, port, "");
    }

    public override void Poll(ILinkListener to)
    {
        listener = to;
        manager.PollEvents();
        listener = null;
    }

    public override void Flush() => manager.TriggerUpdate();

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
            request.Accept();
        else
            request.Reject();
    }

    void INetEventListener.OnPeerConnected(NetPeer peer) => listener?.Opened(LinkOf(peer));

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

    private static Link LinkOf(NetPeer peer) => (Link)(peer.Tag ??= new UdpLink(peer));

    private sealed class UdpLink(NetPeer peer) : Link
    {
        // Built once: the peer makes the text anew at each call.
        private readonly string address = $"{peer.Address}:{peer.Port}";

        public override string Address => address;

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
