using System.Runtime.InteropServices;

namespace Borvane.Network;

/// <summary>The calls of one tick, in order. Their arguments are serialized at the moment of the call.</summary>
internal sealed class CallBuffer
{
    private readonly List<Entry> entries = [];
    private Entry open;

    public ReadOnlySpan<Entry> Entries => CollectionsMarshal.AsSpan(entries);

    /// <summary>Takes the arguments between <see cref="Begin"/> and <see cref="End"/>.</summary>
    public ByteWriter Bytes { get; } = new(512);

    /// <summary>Begins a call. If the arguments of the last one could not be written, it is overwritten.</summary>
    public void Begin(NetworkObject target, int component, int call, Connection? to)
    {
        Bytes.Rewind(open.Start);
        open = open with { Group = target.Group, To = to };
        Bytes.WriteInt16(target.ObjectId);
        Bytes.WriteByte((byte)component);
        Bytes.WriteByte((byte)call);
    }

    public void End()
    {
        entries.Add(open with { Length = Bytes.Length - open.Start });
        open = new(Bytes.Length, 0, 0, null);
    }

    public void Write(ByteWriter to, Entry entry) => to.WriteBytes(Bytes.Written.Slice(entry.Start, entry.Length));

    public void Clear()
    {
        Bytes.Clear();
        entries.Clear();
        open = default;
    }

    public readonly record struct Entry(int Start, int Length, uint Group, Connection? To);
}
