using System.Collections;
using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;
using Borvane.Engine;

namespace WQZ.Utility.SerializableCollections;

/// <summary>
/// A dictionary that an asset can store. It is enumerated in the order of its slots; the slot freed last is used next.
/// </summary>
[DebuggerDisplay("Count = {Count}")]
[DebuggerTypeProxy(typeof(IDictionaryDebugView<,>))]
public partial class SerializableDictionary<TKey, TValue> : SerializableTable<TKey, TValue>, IDictionary<TKey, TValue>, IDictionary
{
    [Stored]
    private int freeCount;

    /// <summary>The slot freed last, the head of the list of free slots; -1 when there is none.</summary>
    [Stored]
    private int freeList;

    private KeyCollection? keys;
    private ValueCollection? values;
    private object? syncRoot;

    public SerializableDictionary()
        : this(0)
    {
    }

    protected SerializableDictionary(int initialCapacity)
        : base(initialCapacity)
    {
    }

    public int Count => count - freeCount;

    public KeyCollection Keys => keys ??= new(this);

    public ValueCollection Values => values ??= new(this);

    ICollection<TKey> IDictionary<TKey, TValue>.Keys => Keys;

    ICollection<TValue> IDictionary<TKey, TValue>.Values => Values;

    bool ICollection<KeyValuePair<TKey, TValue>>.IsReadOnly => false;

    public TValue this[TKey key]
    {
        get => FindEntry(key) is var slot and >= 0 ? entriesValue[slot] : throw new KeyNotFoundException();
        set => Insert(key, value, add: false);
    }

    public void Add(TKey key, TValue value) => Insert(key, value, add: true);

    public bool ContainsKey(TKey key) => FindEntry(key) >= 0;

    public bool ContainsValue(TValue value)
    {
        for (var slot = 0; slot < count; slot++)
        {
            if (IsLive(slot) && EqualityComparer<TValue>.Default.Equals(entriesValue[slot], value))
                return true;
        }

        return false;
    }

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value)
    {
        var slot = FindEntry(key);
        value = slot < 0 ? default : entriesValue[slot];
        return slot >= 0;
    }

    public bool Remove(TKey key)
    {
        var slot = FindEntry(key);
        if (slot < 0)
            return false;

        Unlink(slot);
        entriesHashCode[slot] = -1;
        entriesNext[slot] = freeList;
        entriesKey[slot] = default!;
        entriesValue[slot] = default!;
        freeList = slot;
        freeCount++;
        version++;
        return true;
    }

    public void Clear()
    {
        ClearEntries();
        freeCount = 0;
        freeList = -1;
    }

    /// <summary>Shrinks the arrays to the number of pairs.</summary>
    public void TrimExcess()
    {
        var pairs = new KeyValuePair<TKey, TValue>[Count];
        CopySlots(pairs, 0, PairAt);
        Refill(pairs);
        freeCount = 0;
    }

    public Enumerator GetEnumerator() => new(this, Enumerator.KeyValuePair);

    IEnumerator<KeyValuePair<TKey, TValue>> IEnumerable<KeyValuePair<TKey, TValue>>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    void ICollection<KeyValuePair<TKey, TValue>>.Add(KeyValuePair<TKey, TValue> item) => Add(item.Key, item.Value);

    bool ICollection<KeyValuePair<TKey, TValue>>.Contains(KeyValuePair<TKey, TValue> item) => HasPair(item);

    bool ICollection<KeyValuePair<TKey, TValue>>.Remove(KeyValuePair<TKey, TValue> item) => HasPair(item) && Remove(item.Key);

    void ICollection<KeyValuePair<TKey, TValue>>.CopyTo(KeyValuePair<TKey, TValue>[] array, int index) => CopySlots(array, index, PairAt);

    private protected override void Initialize(int capacity)
    {
        base.Initialize(capacity);
        freeList = -1;
    }

    private void Insert(TKey key, TValue value, bool add)
    {
        var slot = FindEntry(key);
        if (slot >= 0)
        {
            if (add)
                throw new ArgumentException(SR.Argument_AddingDuplicate);

            entriesValue[slot] = value;
            version++;
            return;
        }

        var hash = HashOf(key);
        if (freeCount > 0)
        {
            slot = freeList;
            freeList = entriesNext[slot];
            freeCount--;
        }
        else
        {
            slot = TakeNewSlot();
        }

        Fill(slot, hash, key, value);
    }

    private void Unlink(int slot)
    {
        ref var link = ref buckets[entriesHashCode[slot] % buckets.Length];
        while (link != slot)
            link = ref entriesNext[link];

        link = entriesNext[slot];
    }

    private bool IsLive(int slot) => entriesHashCode[slot] >= 0;

    private KeyValuePair<TKey, TValue> PairAt(int slot) => new(entriesKey[slot], entriesValue[slot]);

    private bool HasPair(KeyValuePair<TKey, TValue> pair) =>
        FindEntry(pair.Key) is var slot and >= 0 && EqualityComparer<TValue>.Default.Equals(entriesValue[slot], pair.Value);
}
