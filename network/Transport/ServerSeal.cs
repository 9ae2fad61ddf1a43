using System.Net;
using LiteNetLib;

namespace Borvane.Network;

/// <summary>
/// The server's side. It stores nothing about a client until that returns the token sent to its address, and never answers with more
/// bytes than it received, so that it can't be used for amplification attacks.
/// </summary>
internal sealed class ServerSeal : Seal
{
    private readonly AddressProof proof = new();

    /// <summary>The number of the client that is asking to connect, for the answers to it.</summary>
    private uint newcomersWord;

    public NetManager Manager { get; set; } = null!;

    /// <summary>Creates the link of a client that was just accepted.</summary>
    public UdpLink Welcome(NetPeer peer, Doorway.Guest guest)
    {
        var link = new UdpLink(peer) { Word = newcomersWord, Guest = guest };
        guest.Link = link;
        return link;
    }

    protected override int Open(IPEndPoint sender, ReadOnlySpan<byte> packet, uint word)
    {
        if (!IsRequest(packet))
            return sender is NetPeer { Tag: UdpLink link } && link.Word == word ? packet.Length : 0;

        // The answer to a shorter request would be larger than the request.
        var length = packet.Length - AddressProof.TokenLength;
        if (length <= 0)
            return 0;

        newcomersWord = word;
        if (proof.Holds(sender, packet[length..]))
            return length;

        Span<byte> token = stackalloc byte[AddressProof.TokenLength];
        proof.Write(sender, token);
        Manager.SendUnconnectedMessage(token, sender);
        return 0;
    }

    protected override uint Close(IPEndPoint receiver, Span<byte> packet) =>
        !IsToken(packet) && receiver is NetPeer { Tag: UdpLink link } ? link.Word : newcomersWord;
}
