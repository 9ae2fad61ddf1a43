using System.IO.Compression;

namespace Borvane.Network;

/// <summary>
/// Compresses one part after the other, for receivers that get all of them in this order: data that resembles an earlier part
/// takes only a few bytes.
/// </summary>
public sealed class PackedStream
{
    private readonly ByteWriter newest = new(2048);
    private BrotliEncoder encoder;
    private bool hasBegun;

    /// <summary>The part that was compressed last.</summary>
    public ReadOnlySpan<byte> Newest => newest.Written;

    /// <summary>Whether the newest part begins a new stream, which its receivers have to do too.</summary>
    public bool Begins { get; private set; }

    public void Pack(ReadOnlySpan<byte> part)
    {
        newest.Clear();
        Begins = !hasBegun && !part.IsEmpty;
        if (part.IsEmpty)
            return;

        if (Begins)
            encoder = new BrotliEncoder(quality: 5, window: 16);

        hasBegun = true;
        newest.WritePacked(ref encoder, part);
    }

    /// <summary>Ends the stream, because a new receiver has none of the earlier parts, and frees its memory.</summary>
    public void Restart()
    {
        encoder.Dispose();
        hasBegun = false;
    }
}
