using System.Collections;

namespace Borvane.Network;

/// <summary>
/// A small synchronized set in the order of insertion. Only the difference to what the clients have is sent, so it may be cleared
/// and filled again in every tick.
/// </summary>
public sealed class SyncSet<T>(float interval = 0) : SyncCollection(interval), ISet<T>
{
    private readonly List<T> items = [];
    private readonly List<T> known = [];

    public event Action<SyncChange<T, T>>? Changed;

    public int Count => items.Count;

    public bool IsReadOnly => false;

    public bool Add(T item)
    {
        if (items.Contains(item) || !AllowsWrite())
            return false;

        NoteChange();
        Put(item, IsAsServer);
        return true;
    }

    public bool Remove(T item)
    {
        if (!items.Contains(item) || !AllowsWrite())
            return false;

        NoteChange();
        Take(item, IsAsServer);
        return true;
    }

    public void Clear()
    {
        if (items.Count == 0 || !AllowsWrite())
            return;

        NoteChange();
        Empty(IsAsServer);
    }

    public bool Contains(T item) => items.Contains(item);

    public void CopyTo(T[] array, int arrayIndex) => items.CopyTo(array, arrayIndex);

    public List<T>.Enumerator GetEnumerator() => items.GetEnumerator();

    void ICollection<T>.Add(T item) => Add(item);

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => items.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => items.GetEnumerator();

    public void UnionWith(IEnumerable<T> other)
    {
        foreach (var item in other)
            Add(item);
    }

    public void ExceptWith(IEnumerable<T> other)
    {
        foreach (var item in other)
            Remove(item);
    }

    public void IntersectWith(IEnumerable<T> other) => ExceptWith(items.Except(other).ToArray());

    public void SymmetricExceptWith(IEnumerable<T> other)
    {
        foreach (var item in other.Distinct().ToArray())
        {
            if (!Remove(item))
                Add(item);
        }
    }

    public bool IsSubsetOf(IEnumerable<T> other) => items.All(other.Contains);

    public bool IsSupersetOf(IEnumerable<T> other) => other.All(items.Contains);

    public bool IsProperSubsetOf(IEnumerable<T> other) => IsSubsetOf(other) && !IsSupersetOf(other);

    public bool IsProperSupersetOf(IEnumerable<T> other) => IsSupersetOf(other) && !IsSubsetOf(other);

    public bool Overlaps(IEnumerable<T> other) => other.Any(items.Contains);

    public bool SetEquals(IEnumerable<T> other) => IsSubsetOf(other) && IsSupersetOf(other);

    internal override void WriteAll(ByteWriter writer)
    {
        writer.WriteUnsigned((ulong)items.Count);
        foreach (var item in items)
            Write(writer, SyncOperation.Add, item);
    }

    internal override bool WriteChanges(ByteWriter writer)
    {
        var count = 0;
        foreach (var item in known)
            count += items.Contains(item) ? 0 : 1;

        foreach (var item in items)
            count += known.Contains(item) ? 0 : 1;

        if (count == 0)
            return false;

        writer.WriteUnsigned((ulong)count);
        foreach (var item in known)
        {
            if (!items.Contains(item))
                Write(writer, SyncOperation.Remove, item);
        }

        foreach (var item in items)
        {
            if (!known.Contains(item))
                Write(writer, SyncOperation.Add, item);
        }

        return true;
    }

    internal override void Read(ByteReader reader, bool apply)
    {
        var count = reader.ReadCount();
        for (var i = 0; i < count && !reader.HasFailed; i++)
        {
            var operation = (SyncOperation)reader.ReadByte();
            var item = Codec<T>.Read(reader);
            if (reader.HasFailed)
                return;

            if (!apply)
                Changed?.Invoke(new(operation, item, item, false));
            else if (operation == SyncOperation.Remove)
                Take(item, asServer: false);
            else if (!items.Contains(item))
                Put(item, asServer: false);
        }
    }

    protected override void ResetValue()
    {
        if (items.Count > 0)
            Empty(IsAsServer);
    }

    private static void Write(ByteWriter writer, SyncOperation operation, T item)
    {
        writer.WriteByte((byte)operation);
        Codec<T>.Write(writer, item);
    }

    private void NoteChange()
    {
        if (!IsChanged)
        {
            known.Clear();
            known.AddRange(items);
        }

        MarkChanged();
    }

    private void Put(T item, bool asServer)
    {
        items.Add(item);
        Changed?.Invoke(new(SyncOperation.Add, item, item, asServer));
    }

    private void Take(T item, bool asServer)
    {
        if (items.Remove(item))
            Changed?.Invoke(new(SyncOperation.Remove, item, item, asServer));
    }

    private void Empty(bool asServer)
    {
        items.Clear();
        Changed?.Invoke(new(SyncOperation.Clear, default!, default!, asServer));
    }
}
