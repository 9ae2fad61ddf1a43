using LiteNetLib;

namespace Borvane.Network;

/// <summary>One end of a connection over UDP.</summary>
internal sealed class UdpLink(NetPeer peer) : Link
{
    // Cached, because the peer builds the text at each call.
    private readonly string address = $"{peer.Address}:{peer.Port}";

    public override string Address => address;

    /// <summary>On a server: the number with which every datagram of the connection ends.</summary>
    public uint Word { get; init; }

    /// <summary>On a server: the client's place in the <see cref="Doorway"/>.</summary>
    public Doorway.Guest? Guest { get; init; }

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
