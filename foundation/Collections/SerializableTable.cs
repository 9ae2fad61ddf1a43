using Borvane.Engine;

namespace WQZ.Utility.SerializableCollections;

/// <summary>
/// A hash table in plain arrays, so that an asset can store it and it can be used without rehashing. Each bucket starts a chain
/// of slots, the newest first.
/// </summary>
public abstract class SerializableTable<TKey, TValue>
{
    [Stored]
    private protected int[] buckets = [];

    /// <summary>The number of slots used so far, including freed ones.</summary>
    [Stored]
    private protected int count;

    /// <summary>The key's hash without its sign; -1 marks a free slot.</summary>
    [Stored]
    private protected int[] entriesHashCode = [];

    [Stored]
    private protected int[] entriesNext = [];

    [Stored]
    private protected TKey[] entriesKey = [];

    [Stored]
    private protected TValue[] entriesValue = [];

    /// <summary>Incremented with every change, so that enumerators notice it.</summary>
    private protected int version;

    private protected SerializableTable(int capacity) => Initialize(HashHelpers.GetPrime(capacity));

    /// <summary>How keys are hashed and compared. The hashes are stored, so they must be the same in every run.</summary>
    public virtual IEqualityComparer<TKey> Comparer => StableComparer<TKey>.Default;

    private protected virtual void Initialize(int capacity)
    {
        buckets = new int[capacity];
        entriesHashCode = new int[capacity];
        entriesNext = new int[capacity];
        entriesKey = new TKey[capacity];
        entriesValue = new TValue[capacity];
        Array.Fill(buckets, -1);
        Array.Fill(entriesNext, -1);
    }

    /// <summary>The newest slot with the key, or -1.</summary>
    private protected int FindEntry(TKey key)
    {
        var hash = HashOf(key);
        if (buckets is null or [])
            return -1;

        var slot = buckets[hash % buckets.Length];
        while (slot >= 0 && !Holds(slot, hash, key))
            slot = entriesNext[slot];

        return slot;
    }

    private protected int HashOf(TKey key)
    {
        ArgumentNullException.ThrowIfNull(key);
        return Comparer.GetHashCode(key) & int.MaxValue;
    }

    private protected bool Holds(int slot, int hash, TKey key) => entriesHashCode[slot] == hash && Comparer.Equals(entriesKey[slot], key);

    /// <summary>A slot that was never used; the table grows when there is none.</summary>
    private protected int TakeNewSlot()
    {
        if (buckets is null or [])
            Initialize(HashHelpers.GetMinPrime());
        else if (count == entriesHashCode.Length)
            Resize(HashHelpers.ExpandPrime(count));

        return count++;
    }

    private protected void Fill(int slot, int hash, TKey key, TValue value)
    {
        entriesHashCode[slot] = hash;
        entriesKey[slot] = key;
        entriesValue[slot] = value;
        Link(slot);
        version++;
    }

    private protected void ClearEntries()
    {
        if (count <= 0)
            return;

        Array.Fill(buckets, -1);
        Array.Clear(entriesHashCode, 0, count);
        Array.Clear(entriesNext, 0, count);
        Array.Clear(entriesKey, 0, count);
        Array.Clear(entriesValue, 0, count);
        count = 0;
        version++;
    }

    /// <summary>Replaces the content with these pairs, in arrays of exactly their number. Enumerators stay valid.</summary>
    private protected void Refill(KeyValuePair<TKey, TValue>[] pairs)
    {
        var before = version;
        Initialize(pairs.Length);
        count = 0;
        foreach (var (key, value) in pairs)
            Fill(count++, HashOf(key), key, value);

        version = before;
    }

    private void Resize(int capacity)
    {
        buckets = new int[capacity];
        Array.Fill(buckets, -1);
        Array.Resize(ref entriesHashCode, capacity);
        Array.Resize(ref entriesNext, capacity);
        Array.Resize(ref entriesKey, capacity);
        Array.Resize(ref entriesValue, capacity);
        for (var slot = 0; slot < count; slot++)
            Link(slot);
    }

    private void Link(int slot)
    {
        ref var newest = ref buckets[entriesHashCode[slot] % buckets.Length];
        entriesNext[slot] = newest;
        newest = slot;
    }
}
