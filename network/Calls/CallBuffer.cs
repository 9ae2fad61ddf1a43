namespace Borvane.Network;

/// <summary>The calls of a tick in the order in which they were made, written at the moment of the call.</summary>
internal sealed class CallBuffer
{
    public const int MostFromClient = 200;

    private readonly ByteWriter bytes = new(512);
    private readonly List<Entry> entries = [];
    private readonly ByteWriter packet = new(512);
    private int start;

    public int Count => entries.Count;

    public IReadOnlyList<Entry> Entries => entries;

    public ByteWriter Begin(NetworkObject target, int component, int call, Connection? to)
    {
        start = bytes.Length;
        entries.Add(new(start, 0, target.Group, to));
        bytes.WriteInt16(target.ObjectId);
        bytes.WriteByte((byte)component);
        bytes.WriteByte((byte)call);
        return bytes;
    }

    /// <summary>Closes the call that was begun; false when the writer is another buffer's.</summary>
    public bool End(ByteWriter writer)
    {
        if (writer != bytes)
            return false;

        entries[^1] = entries[^1] with { Length = bytes.Length - start };
        return true;
    }

    public void Write(ByteWriter to, Entry entry) => to.WriteBytes(bytes.Written.Slice(entry.Start, entry.Length));

    /// <summary>All calls as one packet, each with its length.</summary>
    public ReadOnlySpan<byte> Packet(PacketKind kind)
    {
        packet.Clear();
        packet.WriteByte((byte)kind);
        foreach (var entry in entries)
        {
            var item = packet.BeginSized();
            Write(packet, entry);
            packet.EndSized(item);
        }

        return packet.Written;
    }

    public void Clear()
    {
        bytes.Clear();
        entries.Clear();
    }

    public readonly record struct Entry(int Start, int Length, uint Group, Connection? To);
}
