using System.Collections;

namespace Borvane.Network;

/// <summary>A synchronized list. Its changes are sent in order; several writes to the same index are merged.</summary>
public sealed class SyncList<T>(float interval = 0) : SyncCollection(interval), IList<T>, IReadOnlyList<T>
{
    private readonly List<T> items = [];
    private readonly List<(SyncOperation Operation, int Index, T Value)> changes = [];

    public event Action<SyncChange<int, T>>? Changed;

    public int Count => items.Count;

    public bool IsReadOnly => false;

    /// <summary>Every write counts as a change, even of an equal value.</summary>
    public T this[int index]
    {
        get => items[index];
        set
        {
            ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual((uint)index, (uint)items.Count, nameof(index));
            if (AllowsWrite())
                Do(SyncOperation.Set, index, value);
        }
    }

    public void Add(T item)
    {
        if (AllowsWrite())
            Do(SyncOperation.Add, items.Count, item);
    }

    public void Insert(int index, T item)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan((uint)index, (uint)items.Count, nameof(index));
        if (AllowsWrite())
            Do(SyncOperation.Insert, index, item);
    }

    public void RemoveAt(int index)
    {
        if (AllowsWrite())
            Do(SyncOperation.Remove, index, items[index]);
    }

    public bool Remove(T item)
    {
        var index = items.IndexOf(item);
        if (index < 0 || !AllowsWrite())
            return false;

        Do(SyncOperation.Remove, index, item);
        return true;
    }

    public void Clear()
    {
        if (items.Count > 0 && AllowsWrite())
            Do(SyncOperation.Clear, 0, default!);
    }

    public int IndexOf(T item) => items.IndexOf(item);

    public bool Contains(T item) => items.Contains(item);

    public void CopyTo(T[] array, int arrayIndex) => items.CopyTo(array, arrayIndex);

    public List<T>.Enumerator GetEnumerator() => items.GetEnumerator();

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => items.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => items.GetEnumerator();

    internal override void WriteAll(ByteWriter writer)
    {
        writer.WriteUnsigned((ulong)items.Count);
        foreach (var item in items)
        {
            writer.WriteByte((byte)SyncOperation.Add);
            Codec<T>.Write(writer, item);
        }
    }

    internal override bool WriteChanges(ByteWriter writer)
    {
        writer.WriteUnsigned((ulong)changes.Count);
        foreach (var (operation, index, value) in changes)
        {
            writer.WriteByte((byte)operation);
            if (operation is SyncOperation.Insert or SyncOperation.Set or SyncOperation.Remove)
                writer.WriteUnsigned((ulong)index);

            if (operation is SyncOperation.Add or SyncOperation.Insert or SyncOperation.Set)
                Codec<T>.Write(writer, value);
        }

        return changes.Count > 0;
    }

    internal override void Read(ByteReader reader, bool apply)
    {
        var count = reader.ReadCount();
        for (var i = 0; i < count && !reader.HasFailed; i++)
        {
            var operation = (SyncOperation)reader.ReadByte();
            var index = operation is SyncOperation.Insert or SyncOperation.Set or SyncOperation.Remove ? reader.ReadInt32Unsigned() : items.Count;
            var value = operation is SyncOperation.Add or SyncOperation.Insert or SyncOperation.Set ? Codec<T>.Read(reader) : default!;
            if (reader.HasFailed)
                return;

            if (!apply)
                Changed?.Invoke(new(operation, index, value, false));
            else if (operation is SyncOperation.Add or SyncOperation.Clear || (uint)index < (uint)items.Count + (operation == SyncOperation.Insert ? 1 : 0))
                Apply(operation, index, operation == SyncOperation.Remove ? items[index] : value, asServer: false);
            else
                reader.Fail($"invalid index {index} in a list of {items.Count}");
        }
    }

    protected override void ResetValue()
    {
        if (items.Count > 0)
            Apply(SyncOperation.Clear, 0, default!, IsAsServer);
    }

    protected override void ForgetChanges() => changes.Clear();

    private void Do(SyncOperation operation, int index, T value)
    {
        MarkChanged();
        if (IsChanged)
            Note(operation, index, value);

        Apply(operation, index, value, IsAsServer);
    }

    private void Note(SyncOperation operation, int index, T value)
    {
        if (operation == SyncOperation.Clear)
            changes.Clear();

        // A write replaces an earlier one to the same index, unless a change in between has moved the items.
        for (var i = changes.Count - 1; operation == SyncOperation.Set && i >= 0 && changes[i].Operation == SyncOperation.Set; i--)
        {
            if (changes[i].Index != index)
                continue;

            changes[i] = (operation, index, value);
            return;
        }

        changes.Add((operation, index, value));
    }

    private void Apply(SyncOperation operation, int index, T value, bool asServer)
    {
        switch (operation)
        {
            case SyncOperation.Add:
                items.Add(value);
                break;
            case SyncOperation.Insert:
                items.Insert(index, value);
                break;
            case SyncOperation.Set:
                items[index] = value;
                break;
            case SyncOperation.Remove:
                items.RemoveAt(index);
                break;
            case SyncOperation.Clear:
                items.Clear();
                break;
        }

        Changed?.Invoke(new(operation, index, value, asServer));
    }
}
