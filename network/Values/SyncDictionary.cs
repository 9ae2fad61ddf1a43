using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Borvane.Network;

/// <summary>
/// A synchronized dictionary in the order of insertion. It has a few dozen entries at most, so searching the list is faster than
/// hashing.
/// </summary>
public sealed class SyncDictionary<TKey, TValue>(float interval = 0) : SyncCollection(interval), IReadOnlyDictionary<TKey, TValue>
    where TKey : notnull
{
    private readonly List<KeyValuePair<TKey, TValue>> entries = [];
    private readonly List<(SyncOperation Operation, TKey Key)> changes = [];

    public event Action<SyncChange<TKey, TValue>>? Changed;

    public int Count => entries.Count;

    public IEnumerable<TKey> Keys => entries.Select(entry => entry.Key);

    public IEnumerable<TValue> Values => entries.Select(entry => entry.Value);

    public TValue this[TKey key]
    {
        get => TryGetValue(key, out var value) ? value : throw new KeyNotFoundException($"There is no entry for '{key}'.");
        set
        {
            if (!AllowsWrite())
                return;

            Note(ContainsKey(key) ? SyncOperation.Set : SyncOperation.Add, key);
            Store(key, value, IsAsServer);
        }
    }

    public KeyValuePair<TKey, TValue> At(int index) => entries[index];

    public void Add(TKey key, TValue value)
    {
        if (ContainsKey(key))
            throw new ArgumentException($"There is an entry for '{key}' already.", nameof(key));

        this[key] = value;
    }

    public bool Remove(TKey key)
    {
        if (IndexOf(key) < 0 || !AllowsWrite())
            return false;

        Note(SyncOperation.Remove, key);
        Drop(key, IsAsServer);
        return true;
    }

    public void Clear()
    {
        if (entries.Count == 0 || !AllowsWrite())
            return;

        Note(SyncOperation.Clear, default!);
        Empty(IsAsServer);
    }

    public bool ContainsKey(TKey key) => IndexOf(key) >= 0;

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value)
    {
        var index = IndexOf(key);
        value = index < 0 ? default : entries[index].Value;
        return index >= 0;
    }

    public List<KeyValuePair<TKey, TValue>>.Enumerator GetEnumerator() => entries.GetEnumerator();

    IEnumerator<KeyValuePair<TKey, TValue>> IEnumerable<KeyValuePair<TKey, TValue>>.GetEnumerator() => entries.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => entries.GetEnumerator();

    internal override void WriteAll(ByteWriter writer)
    {
        writer.WriteUnsigned((ulong)entries.Count);
        foreach (var (key, value) in entries)
            WriteEntry(writer, SyncOperation.Add, key, value);
    }

    internal override bool WriteChanges(ByteWriter writer)
    {
        writer.WriteUnsigned((ulong)changes.Count);
        foreach (var (operation, key) in changes)
        {
            if (operation is SyncOperation.Add or SyncOperation.Set)
            {
                WriteEntry(writer, operation, key, this[key]);
                continue;
            }

            writer.WriteByte((byte)operation);
            if (operation == SyncOperation.Remove)
                Codec<TKey>.Write(writer, key);
        }

        return changes.Count > 0;
    }

    internal override void Read(ByteReader reader, bool apply)
    {
        var count = reader.ReadCount();
        for (var i = 0; i < count && !reader.HasFailed; i++)
        {
            var operation = (SyncOperation)reader.ReadByte();
            var key = operation == SyncOperation.Clear ? default! : Codec<TKey>.Read(reader);
            var hasValue = operation is SyncOperation.Add or SyncOperation.Set;
            var value = hasValue ? Codec<TValue>.Read(reader) : default!;
            if (reader.HasFailed)
                return;

            if (!apply)
                Changed?.Invoke(new(operation, key, value, false));
            else if (hasValue)
                Store(key, value, asServer: false);
            else if (operation == SyncOperation.Remove)
                Drop(key, asServer: false);
            else
                Empty(asServer: false);
        }
    }

    protected override void ResetValue()
    {
        if (entries.Count > 0)
            Empty(IsAsServer);
    }

    protected override void ForgetChanges() => changes.Clear();

    private static void WriteEntry(ByteWriter writer, SyncOperation operation, TKey key, TValue value)
    {
        writer.WriteByte((byte)operation);
        Codec<TKey>.Write(writer, key);
        Codec<TValue>.Write(writer, value);
    }

    private int IndexOf(TKey key)
    {
        for (var i = 0; i < entries.Count; i++)
        {
            if (EqualityComparer<TKey>.Default.Equals(entries[i].Key, key))
                return i;
        }

        return -1;
    }

    /// <summary>
    /// Keeps one change for each key; its value is read when it is sent. A removal before a new entry is kept too, because the
    /// new entry goes to the end.
    /// </summary>
    private void Note(SyncOperation operation, TKey key)
    {
        MarkChanged();
        if (!IsChanged)
            return;

        if (operation == SyncOperation.Clear)
            changes.Clear();

        var last = LastChangeOf(key);
        if (operation == SyncOperation.Set && last >= 0)
            return;

        if (operation == SyncOperation.Remove && last >= 0)
        {
            var wasNew = changes[last].Operation == SyncOperation.Add;
            changes.RemoveAt(last);
            if (wasNew)
                return;
        }

        changes.Add((operation, key));
    }

    private int LastChangeOf(TKey key)
    {
        for (var i = changes.Count - 1; i >= 0; i--)
        {
            if (changes[i].Operation != SyncOperation.Clear && EqualityComparer<TKey>.Default.Equals(changes[i].Key, key))
                return i;
        }

        return -1;
    }

    private void Store(TKey key, TValue value, bool asServer)
    {
        var index = IndexOf(key);
        if (index < 0)
            entries.Add(new(key, value));
        else
            entries[index] = new(key, value);

        Changed?.Invoke(new(index < 0 ? SyncOperation.Add : SyncOperation.Set, key, value, asServer));
    }

    private void Drop(TKey key, bool asServer)
    {
        var index = IndexOf(key);
        if (index < 0)
            return;

        var value = entries[index].Value;
        entries.RemoveAt(index);
        Changed?.Invoke(new(SyncOperation.Remove, key, value, asServer));
    }

    private void Empty(bool asServer)
    {
        entries.Clear();
        Changed?.Invoke(new(SyncOperation.Clear, default!, default!, asServer));
    }
}
