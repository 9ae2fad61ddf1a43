using System.IO.Compression;

namespace Borvane.Network;

/// <summary>
/// Packs one part after the other for receivers who get all of them in this order: whatever resembles something in an earlier part
/// takes but a few bytes.
/// </summary>
public sealed class PackedStream
{
    private readonly ByteWriter newest = new(2048);
    private BrotliEncoder encoder;
    private bool hasBegun;

    /// <summary>The part that was packed last.</summary>
    public ReadOnlySpan<byte> Newest => newest.Written;

    /// <summary>Whether the newest part is the first: whoever reads it begins anew too.</summary>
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

    /// <summary>Forgets all parts, as a new receiver knows none of them, and frees its memory.</summary>
    public void Restart()
    {
        encoder.Dispose();
        hasBegun = false;
    }
}
