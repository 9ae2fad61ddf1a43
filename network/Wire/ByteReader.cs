using System.Buffers.Binary;
using System.Text;
using System.Text.Unicode;

namespace Borvane.Network;

/// <summary>
/// Reads what <see cref="ByteWriter"/> wrote. It never throws: a read past the end or an impossible value marks the item as
/// unreadable and returns a default value, so the caller only has to check once, at the end.
/// </summary>
/// <param name="onlyFinite">Whether infinity and NaN make an item unreadable, because no honest client sends them.</param>
public sealed class ByteReader(bool onlyFinite = false)
{
    private const int MostUnpacked = 1 << 24;
    private byte[] bytes = [];
    private byte[] spare = [];
    private int end;

    public int Position { get; private set; }

    public int Remaining => end - Position;

    /// <summary>Why the current item can't be read; null while nothing is wrong.</summary>
    public string? Failure { get; private set; }

    public bool HasFailed => Failure is not null;

    public ReadOnlySpan<byte> Rest => bytes.AsSpan(Position, Remaining);

    /// <summary>Starts to read a copy of the data. The buffer is reused.</summary>
    public void Load(ReadOnlySpan<byte> data)
    {
        if (bytes.Length < data.Length)
            bytes = new byte[Math.Max(data.Length, bytes.Length * 2)];

        data.CopyTo(bytes);
        Position = 0;
        end = data.Length;
        Failure = null;
    }

    public void Fail(string why) => Failure ??= why;

    public byte ReadByte() => Take(1) is { Length: 1 } one ? one[0] : (byte)0;

    public bool ReadBool() => ReadByte() == 1;

    public short ReadInt16() => Take(2) is { Length: 2 } two ? BinaryPrimitives.ReadInt16LittleEndian(two) : (short)0;

    public float ReadSingle() => (float)Checked(Take(4) is { Length: 4 } four ? BinaryPrimitives.ReadSingleLittleEndian(four) : 0);

    public double ReadDouble() => Checked(Take(8) is { Length: 8 } eight ? BinaryPrimitives.ReadDoubleLittleEndian(eight) : 0);

    public ulong ReadUnsigned()
    {
        ulong value = 0;
        for (var group = 0; group < 4; group++)
        {
            var next = ReadByte();
            value |= (ulong)(next & 0x7F) << (7 * group);
            if ((next & 0x80) == 0)
                return value;
        }

        var fifth = ReadByte();
        value |= (ulong)(fifth & 0x0F) << 28;
        var more = fifth >> 4;
        if (more > 4)
            return value;

        for (var i = 0; i < more; i++)
            value |= (ulong)ReadByte() << (32 + 8 * i);

        return value;
    }

    public uint ReadUInt32() => (uint)ReadUnsigned();

    public long ReadSigned()
    {
        var value = ReadUnsigned();
        return (long)(value >> 1) ^ -(long)(value & 1);
    }

    public int ReadInt32() => (int)ReadSigned();

    /// <summary>Reads an index. A number that is too large for one is read as -1.</summary>
    public int ReadInt32Unsigned() => ReadUnsigned() is var value and <= int.MaxValue ? (int)value : -1;

    public string? ReadText()
    {
        var count = ReadInt32();
        if (count == -1)
            return null;

        if (count < -1)
        {
            Fail($"Size of {count} is invalid.");
            return "";
        }

        if (count > Remaining)
        {
            Fail($"Read size of {count} is larger than remaining data of {Remaining}.");
            return "";
        }

        var text = Take(count);
        if (Utf8.IsValid(text))
            return Encoding.UTF8.GetString(text);

        Fail("A text is not valid UTF-8.");
        return "";
    }

    public Vector3 ReadVector3() => new(ReadSingle(), ReadSingle(), ReadSingle());

    public Vector2 ReadVector2() => new(ReadSingle(), ReadSingle());

    public Quaternion ReadRotation() =>
        Take(4) is { Length: 4 } four ? PackedRotation.Unpack(BinaryPrimitives.ReadUInt32LittleEndian(four)) : Quaternion.Identity;

    public ReadOnlySpan<byte> ReadBytes(int count) => Take(count);

    /// <summary>Decompresses the remaining bytes, the next part of a <see cref="PackedStream"/>, and continues with the result.</summary>
    public void Unpack(UnpackedStream stream)
    {
        var count = 0;
        var isDamaged = false;
        try
        {
            stream.Add(Rest);
            for (var given = -1; given != 0 && count < MostUnpacked; count += given)
            {
                if (count == spare.Length)
                    Array.Resize(ref spare, Math.Max(1024, count * 2));

                given = stream.Read(spare.AsSpan(count));
            }
        }
        catch (InvalidDataException)
        {
            isDamaged = true;
        }

        if (isDamaged || count >= MostUnpacked)
        {
            Fail($"{Remaining} bytes can't be decompressed.");
            count = 0;
        }

        (bytes, spare) = (spare, bytes);
        Position = 0;
        end = count;
    }

    /// <summary>
    /// Reads a count of elements. Each takes at least one byte, so a count that is too large is refused before anything is
    /// allocated. -1 stands for no collection at all.
    /// </summary>
    public int ReadCount()
    {
        var count = (int)ReadUnsigned();
        if (count >= -1 && count <= Remaining)
            return count;

        Fail($"{count} elements do not fit into {Remaining} bytes.");
        return 0;
    }

    /// <summary>Limits the reader to the next sized item. Returns the argument for <see cref="EndSized"/>.</summary>
    public int BeginSized()
    {
        var size = (int)(ushort)ReadInt16();
        if ((size & 0x8000) != 0)
            size = (size & 0x7FFF) | ((ushort)ReadInt16() << 15);

        var outer = end;
        if (size > Remaining)
        {
            Fail($"An item of {size} bytes was expected, but only {Remaining} are left.");
            size = Remaining;
        }

        end = Position + size;
        return outer;
    }

    /// <summary>Continues after a sized item, wherever reading it stopped, and clears its failure.</summary>
    public void EndSized(int outer)
    {
        Position = end;
        end = outer;
        Failure = null;
    }

    /// <summary>The reader's position, to return to after reading elsewhere.</summary>
    internal (int Position, int End) Mark() => (Position, end);

    internal void Narrow(int position, int length)
    {
        Position = position;
        end = position + length;
        Failure = null;
    }

    internal void Return((int Position, int End) mark)
    {
        Position = mark.Position;
        end = mark.End;
        Failure = null;
    }

    private double Checked(double value)
    {
        if (onlyFinite && !double.IsFinite(value))
            Fail("A number is not finite.");

        return value;
    }

    private ReadOnlySpan<byte> Take(int count)
    {
        if ((uint)count > (uint)Remaining)
        {
            Fail($"{count} bytes were expected, but only {Remaining} are left.");
            Position = end;
            return default;
        }

        var taken = bytes.AsSpan(Position, count);
        Position += count;
        return taken;
    }
}
