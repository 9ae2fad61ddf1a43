using System.Buffers.Binary;
using System.Net;
using System.Security.Cryptography;
using LiteNetLib;
using LiteNetLib.Layers;

namespace Borvane.Network;

/// <summary>
/// Lets a server hear only of those who sit where they say: a request to connect has to bring back a token that went to its
/// address. Until then the server keeps nothing and never answers with more bytes than it got, so nobody turns it on others.
/// </summary>
internal sealed class AddressProof() : PacketLayerBase(extraPacketSizeForLayer: 0)
{
    /// <summary>What a client leaves free at the end of its request.</summary>
    public const int TokenLength = 16;

    /// <summary>Milliseconds after which a client asks again; at once when it has been given a token.</summary>
    public const int AskAgainAfter = 250;

    /// <summary>Milliseconds until the tokens change. Those from before are good for as long again.</summary>
    private const int Period = 10_000;

    // The library's kinds of packets stand in the low bits of their first byte.
    private const int KindBits = 0x1F;
    private const int Request = 6;
    private const int Message = 9;

    private readonly byte[] secret = RandomNumberGenerator.GetBytes(32);
    private readonly byte[] token = new byte[TokenLength];

    public NetManager Manager { get; set; } = null!;

    /// <summary>A server's side; a client lets nobody connect to it.</summary>
    public bool Listens { get; set; }

    public override void ProcessInboundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int length)
    {
        var kind = data[0] & KindBits;
        if (kind == Request)
        {
            length = Listens && HasProof(endPoint, data.AsSpan(0, length)) ? length - TokenLength : 0;
        }
        else if (kind == Message)
        {
            if (!Listens && length == 1 + TokenLength)
                Take(data.AsSpan(1, TokenLength));

            length = 0;
        }
    }

    public override void ProcessOutBoundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int offset, ref int length)
    {
        if ((data[offset] & KindBits) != Request)
            return;

        Manager.ReconnectDelay = AskAgainAfter;
        token.CopyTo(data, offset + length - TokenLength);
    }

    private void Take(ReadOnlySpan<byte> given)
    {
        given.CopyTo(token);
        Manager.ReconnectDelay = 0;
        Manager.TriggerUpdate();
    }

    /// <summary>Whether a request ends with a token of its sender's; else he is sent one.</summary>
    private bool HasProof(IPEndPoint sender, ReadOnlySpan<byte> request)
    {
        // A shorter one would get more than it brought.
        if (request.Length <= TokenLength)
            return false;

        var period = Environment.TickCount64 / Period;
        Span<byte> right = stackalloc byte[TokenLength];
        for (var age = 1; age >= 0; age--)
        {
            Write(sender, period - age, right);
            if (CryptographicOperations.FixedTimeEquals(request[^TokenLength..], right))
                return true;
        }

        Manager.SendUnconnectedMessage(right, sender);
        return false;
    }

    private void Write(IPEndPoint owner, long period, Span<byte> to)
    {
        Span<byte> described = stackalloc byte[28];
        described.Clear();
        owner.Address.TryWriteBytes(described, out _);
        BinaryPrimitives.WriteInt32LittleEndian(described[16..], owner.Port);
        BinaryPrimitives.WriteInt64LittleEndian(described[20..], period);
        Span<byte> hash = stackalloc byte[HMACSHA256.HashSizeInBytes];
        HMACSHA256.HashData(secret, described, hash);
        hash[..TokenLength].CopyTo(to);
    }
}
