using System.IO.Compression;

namespace Borvane.Network;

/// <summary>Decompresses the parts of a <see cref="PackedStream"/>, in the order in which they were compressed.</summary>
public sealed class UnpackedStream
{
    private readonly MemoryStream newest = new();
    private DeflateStream? decoder;

    public void Add(ReadOnlySpan<byte> part)
    {
        newest.SetLength(0);
        if (part.IsEmpty)
            return;

        newest.Write(part);
        newest.Write(PackedStream.EndOfPart);
        newest.Position = 0;
    }

    /// <summary>Reads the next bytes of the newest part. Returns 0 at its end.</summary>
    /// <exception cref="InvalidDataException">The part is damaged.</exception>
    public int Read(Span<byte> into)
    {
        decoder ??= new DeflateStream(newest, CompressionMode.Decompress, leaveOpen: true);
        return decoder.Read(into);
    }

    /// <summary>Begins with the first part of another stream.</summary>
    public void Restart()
    {
        decoder?.Dispose();
        decoder = null;
    }
}
