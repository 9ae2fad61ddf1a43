using System.Buffers.Binary;
using System.Text;

namespace Borvane.Network;

/// <summary>Serializes values: little-endian, small numbers in few bytes. The buffer grows as needed and is reused.</summary>
public sealed class ByteWriter(int capacity = 256)
{
    // Invalid text, such as half a surrogate pair, throws here instead of arriving as a question mark.
    private static readonly UTF8Encoding Utf8 = new(encoderShouldEmitUTF8Identifier: false, throwOnInvalidBytes: true);
    private byte[] bytes = new byte[capacity];

    public int Length { get; private set; }

    public ReadOnlySpan<byte> Written => bytes.AsSpan(0, Length);

    public void Clear() => Length = 0;

    public void WriteByte(byte value) => Take(1)[0] = value;

    public void WriteBool(bool value) => WriteByte(value ? (byte)1 : (byte)0);

    public void WriteInt16(short value) => BinaryPrimitives.WriteInt16LittleEndian(Take(2), value);

    public void WriteSingle(float value) => BinaryPrimitives.WriteSingleLittleEndian(Take(4), value);

    public void WriteDouble(double value) => BinaryPrimitives.WriteDoubleLittleEndian(Take(8), value);

    /// <summary>
    /// Writes up to four groups of seven bits, lowest first, then a byte with bits 28 to 31 and the number of whole bytes that follow.
    /// </summary>
    public void WriteUnsigned(ulong value)
    {
        for (var group = 0; group < 4; group++)
        {
            var low = (byte)(value & 0x7F);
            value >>= 7;
            if (value == 0)
            {
                WriteByte(low);
                return;
            }

            WriteByte((byte)(low | 0x80));
        }

        var rest = value >> 4;
        var more = (71 - System.Numerics.BitOperations.LeadingZeroCount(rest)) / 8;
        WriteByte((byte)((value & 0x0F) | ((uint)more << 4)));
        for (; more > 0; more--)
        {
            WriteByte((byte)rest);
            rest >>= 8;
        }
    }

    public void WriteSigned(long value) => WriteUnsigned((ulong)((value << 1) ^ (value >> 63)));

    public void WriteText(string? value)
    {
        if (value is null)
        {
            WriteSigned(-1);
            return;
        }

        var count = Utf8.GetByteCount(value);
        WriteSigned(count);
        Utf8.GetBytes(value, Take(count));
    }

    public void WriteVector3(Vector3 value)
    {
        WriteSingle(value.X);
        WriteSingle(value.Y);
        WriteSingle(value.Z);
    }

    public void WriteVector2(Vector2 value)
    {
        WriteSingle(value.X);
        WriteSingle(value.Y);
    }

    /// <summary>Writes a rotation in 32 bits, with an error of half a degree at most.</summary>
    public void WriteRotation(Quaternion value) => BinaryPrimitives.WriteUInt32LittleEndian(Take(4), PackedRotation.Pack(value));

    public void WriteBytes(ReadOnlySpan<byte> value) => value.CopyTo(Take(value.Length));

    /// <summary>Leaves room for a length that is known later.</summary>
    public int BeginSized()
    {
        Take(2);
        return Length;
    }

    /// <summary>
    /// Fills in the length of what was written since <see cref="BeginSized"/>; that of long items takes two more bytes.
    /// </summary>
    public void EndSized(int start)
    {
        var size = Length - start;
        if (size < 0x8000)
        {
            BinaryPrimitives.WriteUInt16LittleEndian(bytes.AsSpan(start - 2), (ushort)size);
            return;
        }

        Take(2);
        bytes.AsSpan(start, size).CopyTo(bytes.AsSpan(start + 2));
        BinaryPrimitives.WriteUInt16LittleEndian(bytes.AsSpan(start - 2), (ushort)(0x8000 | (size & 0x7FFF)));
        BinaryPrimitives.WriteUInt16LittleEndian(bytes.AsSpan(start), (ushort)(size >> 15));
    }

    /// <summary>Drops everything that was written after a length.</summary>
    public void Rewind(int length) => Length = length;

    private Span<byte> Take(int count)
    {
        if (Length + count > bytes.Length)
            Array.Resize(ref bytes, Math.Max(bytes.Length * 2, Length + count));

        var place = bytes.AsSpan(Length, count);
        Length += count;
        return place;
    }
}
