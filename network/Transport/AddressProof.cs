using System.Buffers.Binary;
using System.Net;
using System.Security.Cryptography;

namespace Borvane.Network;

/// <summary>
/// Tokens that prove that a client owns its address: the server sends one there, and the client has to return it. Like SYN cookies
/// they are computed again for each check, so the server stores nothing.
/// </summary>
internal sealed class AddressProof
{
    public const int TokenLength = 16;

    /// <summary>Milliseconds until the tokens change. The previous ones stay valid for as long again.</summary>
    private const int Period = 10_000;

    private readonly byte[] secret = RandomNumberGenerator.GetBytes(32);

    private static long Now => Environment.TickCount64 / Period;

    public bool Holds(IPEndPoint sender, ReadOnlySpan<byte> token)
    {
        Span<byte> right = stackalloc byte[TokenLength];
        for (var age = 0; age <= 1; age++)
        {
            Write(sender, Now - age, right);
            if (CryptographicOperations.FixedTimeEquals(token, right))
                return true;
        }

        return false;
    }

    public void Write(IPEndPoint owner, Span<byte> to) => Write(owner, Now, to);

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
