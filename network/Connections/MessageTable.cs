using Borvane.Engine;

namespace Borvane.Network;

/// <summary>Typed messages that travel outside objects, and who hears them.</summary>
internal sealed class MessageTable
{
    private readonly Dictionary<uint, Entry> entries = [];

    public void Register<T>(Action<Connection, T> handler, bool fromStrangers) =>
        entries[IdOf<T>()] = new Entry<T>(handler, fromStrangers);

    public static void Write<T>(ByteWriter to, T message)
    {
        to.WriteByte((byte)PacketKind.Message);
        to.WriteUnsigned(IdOf<T>());
        Codec<T>.Write(to, message);
    }

    /// <summary>Hands a message on; says what is wrong with it, or nothing.</summary>
    public string? Read(Connection sender, ByteReader from)
    {
        var id = from.ReadUInt32();
        if (!entries.TryGetValue(id, out var entry))
            return $"nobody reads message {id}";

        if (!sender.IsAuthenticated && !entry.FromStrangers)
            return "a message before it was let in";

        entry.Read(sender, from);
        return from.Failure;
    }

    /// <summary>The same number for a type's name in every run.</summary>
    private static uint IdOf<T>() => StableHash.Of(typeof(T).Name);

    private abstract class Entry(bool fromStrangers)
    {
        public bool FromStrangers { get; } = fromStrangers;

        public abstract void Read(Connection sender, ByteReader from);
    }

    private sealed class Entry<T>(Action<Connection, T> handler, bool fromStrangers) : Entry(fromStrangers)
    {
        public override void Read(Connection sender, ByteReader from)
        {
            var message = Codec<T>.Read(from);
            if (!from.HasFailed)
                handler(sender, message);
        }
    }
}
