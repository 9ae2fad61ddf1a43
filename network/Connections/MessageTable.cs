using Borvane.Engine;

namespace Borvane.Network;

/// <summary>The handlers of typed messages that belong to no object.</summary>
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

    /// <summary>Passes a message to its handler. Returns what is wrong with it, or null.</summary>
    public string? Read(Connection sender, ByteReader from)
    {
        var id = from.ReadUInt32();
        if (!entries.TryGetValue(id, out var entry))
            return $"unknown message {id}";

        if (!sender.IsAuthenticated && !entry.FromStrangers)
            return "a message before the client was accepted";

        entry.Read(sender, from);
        return from.Failure;
    }

    /// <summary>A hash of the type's name, the same in every process.</summary>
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
