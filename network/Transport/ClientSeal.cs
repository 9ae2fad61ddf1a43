using System.Net;
using System.Security.Cryptography;
using LiteNetLib;

namespace Borvane.Network;

/// <summary>The client's side. Returns the token that the server sends it, and drops packets without its own number.</summary>
internal sealed class ClientSeal : Seal
{
    /// <summary>Milliseconds until the request to connect is repeated. With a new token that happens in the next tick.</summary>
    public const int AskAgainAfter = 250;

    private readonly uint ownWord = BitConverter.ToUInt32(RandomNumberGenerator.GetBytes(sizeof(uint)));
    private readonly byte[] token = new byte[AddressProof.TokenLength];

    public NetManager Manager { get; set; } = null!;

    protected override int Open(IPEndPoint sender, ReadOnlySpan<byte> packet, uint word)
    {
        if (word != ownWord)
            return 0;

        if (!IsToken(packet))
            return packet.Length;

        if (packet.Length != 1 + token.Length)
            return 0;

        packet[1..].CopyTo(token);
        Manager.ReconnectDelay = 0;
        return 0;
    }

    protected override uint Close(IPEndPoint receiver, Span<byte> packet)
    {
        if (IsRequest(packet))
        {
            Manager.ReconnectDelay = AskAgainAfter;
            token.CopyTo(packet[^token.Length..]);
        }

        return ownWord;
    }
}
