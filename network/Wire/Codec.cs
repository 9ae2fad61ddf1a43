namespace Borvane.Network;

/// <summary>
/// How values of a type are serialized: one writer and one reader, set once a process before any connection. Setting them again
/// replaces them.
/// </summary>
public static class Codec<T>
{
    private static Action<ByteWriter, T>? writer;
    private static Func<ByteReader, T>? reader;

    public static void Set(Action<ByteWriter, T> write, Func<ByteReader, T> read)
    {
        writer = write;
        reader = read;
    }

    public static void Write(ByteWriter to, T value) => (writer ?? throw Missing())(to, value);

    public static T Read(ByteReader from) => (reader ?? throw Missing())(from);

    private static InvalidOperationException Missing() =>
        new($"{typeof(T).Name} can't be sent: set Codec<{typeof(T).Name}> before the first connection.");
}
