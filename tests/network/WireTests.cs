using Borvane.Network;

namespace Borvane.Tests.Network;

public sealed class WireTests
{
    private readonly ByteWriter writer = new();
    private readonly ByteReader reader = new();

    [Theory]
    [InlineData(0, "00")]
    [InlineData(127, "7F")]
    [InlineData(128, "8001")]
    [InlineData(300, "AC02")]
    [InlineData((1L << 28) - 1, "FFFFFF7F")]
    [InlineData(1L << 28, "8080808001")]
    [InlineData(uint.MaxValue, "FFFFFFFF0F")]
    [InlineData(1L << 32, "808080801001")]
    [InlineData(-1, "FFFFFFFF4FFFFFFFFF")]
    public void Unsigned_numbers_take_few_bytes(long value, string bytes) =>
        Check(bytes, to => to.WriteUnsigned((ulong)value), from => (long)from.ReadUnsigned(), value);

    [Theory]
    [InlineData(0, "00")]
    [InlineData(-1, "01")]
    [InlineData(1, "02")]
    [InlineData(5, "0A")]
    [InlineData(63, "7E")]
    [InlineData(-64, "7F")]
    [InlineData(64, "8001")]
    [InlineData(-65, "8101")]
    [InlineData(int.MinValue, "FFFFFFFF0F")]
    [InlineData(int.MaxValue, "FEFFFFFF0F")]
    [InlineData(1L << 40, "80808080200002")]
    public void Signed_numbers_take_few_bytes(long value, string bytes) =>
        Check(bytes, to => to.WriteSigned(value), from => from.ReadSigned(), value);

    [Theory]
    [InlineData(null, "01")]
    [InlineData("", "00")]
    [InlineData("abc", "06616263")]
    public void Null_and_empty_texts_are_different(string? value, string bytes) =>
        Check(bytes, to => to.WriteText(value), from => from.ReadText(), value);

    [Fact]
    public void Floats_and_the_identity_rotation_have_fixed_bytes()
    {
        Check("0000803F", to => to.WriteSingle(1), from => from.ReadSingle(), 1f);
        Check("000000C0", to => to.WriteRotation(Quaternion.Identity), from => from.ReadRotation(), Quaternion.Identity);
    }

    [Fact]
    public void The_error_of_a_rotation_is_at_most_half_a_degree()
    {
        var random = new Random(1);
        for (var i = 0; i < 1000; i++)
        {
            var turned = Quaternion.Normalize(new(Next(), Next(), Next(), Next()));
            writer.Clear();
            writer.WriteRotation(turned);
            reader.Load(writer.Written);
            var dot = Math.Min(1, Math.Abs(Quaternion.Dot(turned, reader.ReadRotation())));
            Assert.True(2 * Math.Acos(dot) * 180 / Math.PI < 0.5);
        }

        float Next() => random.NextSingle() * 2 - 1;
    }

    [Theory]
    [InlineData("05", "Size of -3 is invalid.")]
    [InlineData("0A6162", "Read size of 5 is larger than remaining data of 2.")]
    [InlineData("04FFFE", "A text is not valid UTF-8.")]
    public void An_invalid_text_is_read_as_empty_and_consumes_no_further_bytes(string bytes, string why)
    {
        reader.Load(Convert.FromHexString(bytes));

        Assert.Equal("", reader.ReadText());
        Assert.Equal(why, reader.Failure);
    }

    [Fact]
    public void Compressed_data_is_restored_and_repeated_data_takes_few_bytes()
    {
        var packed = new PackedStream();
        var unpacked = new UnpackedStream();
        foreach (var (size, most) in ((int, int)[])[(0, 0), (1, 20), (300, 200), (300, 20), (100_000, 51_000), (0, 0), (300, 200)])
        {
            var bytes = new byte[size];
            new Random(size).NextBytes(bytes.AsSpan(0, size / 2));
            packed.Pack(bytes);
            Assert.Equal(size == 1, packed.Begins);
            Assert.InRange(packed.Newest.Length, 0, most);

            reader.Load(packed.Newest);
            reader.Unpack(unpacked);
            Assert.Equal(bytes, reader.Rest);
            Assert.False(reader.HasFailed);
        }
    }

    [Fact]
    public void Data_that_can_not_be_decompressed_is_unreadable()
    {
        var packed = new PackedStream();
        packed.Pack(new byte[20_000_000]);
        foreach (var bytes in (byte[][])[packed.Newest.ToArray(), [.. Enumerable.Repeat((byte)0xFF, 20)]])
        {
            var unpacked = new UnpackedStream();
            reader.Load(bytes);
            reader.Unpack(unpacked);
            Assert.Equal((true, 0), (reader.HasFailed, reader.Remaining));
        }
    }

    [Fact]
    public void An_unreadable_item_does_not_affect_the_next()
    {
        foreach (var size in (int[])[0, 3, 0x7FFF, 0x8000, 100_000])
        {
            writer.Clear();
            var start = writer.BeginSized();
            writer.WriteBytes(new byte[size]);
            writer.EndSized(start);
            writer.WriteText("next");
            reader.Load(writer.Written);

            var outer = reader.BeginSized();
            Assert.Equal(size, reader.Remaining);
            reader.ReadBytes(size + 1);
            Assert.True(reader.HasFailed);
            reader.EndSized(outer);

            Assert.Equal("next", reader.ReadText());
            Assert.False(reader.HasFailed);
        }
    }

    private void Check<T>(string bytes, Action<ByteWriter> write, Func<ByteReader, T> read, T value)
    {
        writer.Clear();
        write(writer);
        Assert.Equal(bytes, Convert.ToHexString(writer.Written));

        reader.Load(writer.Written);
        Assert.Equal(value, read(reader));
        Assert.Equal((0, null), (reader.Remaining, reader.Failure));
    }
}
