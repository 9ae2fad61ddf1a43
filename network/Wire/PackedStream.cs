using System.IO.Compression;

namespace Borvane.Network;

/// <summary>
/// Compresses one part after the other, for receivers that get all of them in this order: data that resembles an earlier part
/// takes only a few bytes.
/// </summary>
public sealed class PackedStream
{
    /// <summary>Higher levels take half as long again, and save 0.3 % of the traffic.</summary>
    private static readonly ZLibCompressionOptions Options = new() { CompressionLevel = 5 };

    private readonly MemoryStream newest = new(2048);
    private DeflateStream? encoder;

    /// <summary>The part that was compressed last.</summary>
    public ReadOnlySpan<byte> Newest => newest.GetBuffer().AsSpan(0, (int)newest.Length);

    /// <summary>Whether the newest part begins a new stream, which its receivers have to do too.</summary>
    public bool Begins { get; private set; }

    /// <summary>Ends each part after it is flushed. It isn't sent, as it is always the same.</summary>
    internal static ReadOnlySpan<byte> EndOfPart => [0, 0, 0xFF, 0xFF];

    public void Pack(ReadOnlySpan<byte> part)
    {
        newest.SetLength(0);
        Begins = encoder is null && !part.IsEmpty;
        if (part.IsEmpty)
            return;

        encoder ??= new DeflateStream(newest, Options, leaveOpen: true);
        encoder.Write(part);
        encoder.Flush();
        newest.SetLength(newest.Length - EndOfPart.Length);
    }

    /// <summary>Ends the stream, because a new receiver has none of the earlier parts, and frees its memory.</summary>
    public void Restart()
    {
        encoder?.Dispose();
        encoder = null;
    }
}
