using Borvane.Network;

namespace Borvane.Tests;

/// <summary>How values look on the wire.</summary>
public static class Bytes
{
    public static byte[] Of<T>(T value)
    {
        var writer = new ByteWriter();
        Codec<T>.Write(writer, value);
        return writer.Written.ToArray();
    }

    /// <summary>The value and, if the bytes can't be read, why not.</summary>
    public static (T Value, string? Failure) Read<T>(params byte[] bytes)
    {
        var reader = new ByteReader();
        reader.Load(bytes);
        var value = Codec<T>.Read(reader);
        return (value, reader.Failure ?? (reader.Remaining > 0 ? $"{reader.Remaining} bytes are left" : null));
    }

    /// <summary>Writes a value, reads it back and writes that: both times it must give the bytes.</summary>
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
