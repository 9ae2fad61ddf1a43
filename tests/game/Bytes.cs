using Borvane.Network;

namespace Borvane.Tests;

/// <summary>Reads and writes values in their wire format.</summary>
public static class Bytes
{
    public static byte[] Of<T>(T value)
    {
        var writer = new ByteWriter();
        Codec<T>.Write(writer, value);
        return writer.Written.ToArray();
    }

    /// <summary>Returns the value and, if the bytes can't be read, the reason.</summary>
    public static (T Value, string? Failure) Read<T>(params byte[] bytes)
    {
        var reader = new ByteReader();
        reader.Load(bytes);
        var value = Codec<T>.Read(reader);
        return (value, reader.Failure ?? (reader.Remaining > 0 ? $"{reader.Remaining} bytes are left" : null));
    }

    /// <summary>Checks that a value is written as these bytes, and still is after it was read back.</summary>
    public static void Check<T>(string bytes, T value)
    {
        bytes = bytes.Replace(" ", "");
        var written = Of(value);
        Assert.Equal(bytes, Convert.ToHexString(written));

        var (read, failure) = Read<T>(written);
        Assert.Null(failure);
        Assert.Equal(bytes, Convert.ToHexString(Of(read)));
    }
}
