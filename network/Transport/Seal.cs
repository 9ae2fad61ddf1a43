using System.Buffers.Binary;
using System.Net;
using LiteNetLib.Layers;

namespace Borvane.Network;

/// <summary>
/// Appends a number to every datagram that only the two ends of a connection know, so that packets with a forged sender address are
/// dropped. The client chooses the number and sends it with its request to connect.
/// </summary>
internal abstract class Seal() : PacketLayerBase(Length)
{
    private const int Length = sizeof(uint);

    // The network library stores the kind of a packet in the low bits of its first byte.
    private const int KindBits = 0x1F;
    private const int Request = 6;
    private const int Message = 9;

    /// <summary>Counts all datagrams that arrive, including invalid ones.</summary>
    public int Heard { get; set; }

    public sealed override void ProcessInboundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int length)
    {
        Heard++;
        length -= Length;
        length = length > 0 ? Open(endPoint, data.AsSpan(0, length), BinaryPrimitives.ReadUInt32LittleEndian(data.AsSpan(length))) : 0;
    }

    public sealed override void ProcessOutBoundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int offset, ref int length)
    {
        var word = Close(endPoint, data.AsSpan(offset, length));
        BinaryPrimitives.WriteUInt32LittleEndian(data.AsSpan(offset + length), word);
        length += Length;
    }

    protected static bool IsRequest(ReadOnlySpan<byte> packet) => (packet[0] & KindBits) == Request;

    /// <summary>Whether it is the server's answer to a request without a token.</summary>
    protected static bool IsToken(ReadOnlySpan<byte> packet) => (packet[0] & KindBits) == Message;

    /// <summary>Returns the number of bytes to pass to the network library; 0 drops the packet.</summary>
    protected abstract int Open(IPEndPoint sender, ReadOnlySpan<byte> packet, uint word);

    /// <summary>Returns the number to append to the packet.</summary>
    protected abstract uint Close(IPEndPoint receiver, Span<byte> packet);
}
