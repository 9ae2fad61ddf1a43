using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace WQZ.Utility.SerializableCollections;

/// <summary>A lookup that an asset can store: each key can have any number of elements.</summary>
public class SerializableLookup<TKey, TElement> : SerializableTable<TKey, TElement>, ILookup<TKey, TElement>
{
    protected SerializableLookup()
        : this(0)
    {
    }

    protected SerializableLookup(int initialCapacity)
        : base(initialCapacity)
    {
    }

    /// <summary>The number of elements, not of keys.</summary>
    public int Count => count;

    /// <summary>The current elements of a key, in the order in which they were added.</summary>
    public LookupCollection this[TKey key] => new(this, key);

    IEnumerable<TElement> ILookup<TKey, TElement>.this[TKey key] => this[key];

    public void Add(TKey key, TElement element)
    {
        var hash = HashOf(key);
        Fill(TakeNewSlot(), hash, key, element);
    }

    public void Clear() => ClearEntries();

    public bool Contains(TKey key) => FindEntry(key) >= 0;

    /// <summary>Finds the element that was added last to the key.</summary>
    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TElement element)
    {
        var slot = FindEntry(key);
        element = slot < 0 ? default : entriesValue[slot];
        return slot >= 0;
    }

    /// <summary>Shrinks the arrays to the number of elements, and puts the elements of each key next to each other.</summary>
    public void TrimExcess() =>
        Refill([.. this.SelectMany(group => group, (group, element) => new KeyValuePair<TKey, TElement>(group.Key, element))]);

    /// <summary>The keys with their elements, in the order in which the keys were first added.</summary>
    public IEnumerator<IGrouping<TKey, TElement>> GetEnumerator() =>
        entriesKey.Take(count).Distinct(Comparer).Select(key => (IGrouping<TKey, TElement>)new Grouping(this, key)).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>A key with its elements.</summary>
    public sealed class Grouping(SerializableLookup<TKey, TElement> lookup, TKey key) : IGrouping<TKey, TElement>
    {
        public TKey Key { get; } = key;

        public IEnumerator<TElement> GetEnumerator() => lookup[Key].GetEnumerator();

        IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
    }

    /// <summary>The elements of one key. Reading it throws when the lookup has changed.</summary>
    public sealed class LookupCollection : ICollection<TElement>
    {
        private readonly SerializableLookup<TKey, TElement> lookup;
        private readonly int version;
        private readonly List<int> indexes = [];

        internal LookupCollection(SerializableLookup<TKey, TElement> lookup, TKey key)
        {
            this.lookup = lookup;
            version = lookup.version;
            var hash = lookup.HashOf(key);
            for (var slot = lookup.FindEntry(key); slot >= 0; slot = lookup.entriesNext[slot])
            {
                if (lookup.Holds(slot, hash, key))
                    indexes.Add(slot);
            }

            indexes.Reverse();
        }

        public int Count => indexes.Count;

        public bool IsReadOnly => true;

        public bool Contains(TElement item)
        {
            foreach (var element in this)
            {
                if (EqualityComparer<TElement>.Default.Equals(element, item))
                    return true;
            }

            return false;
        }

        public void CopyTo(TElement[] array, int arrayIndex)
        {
            CheckVersion();
            foreach (var slot in indexes)
                array[arrayIndex++] = lookup.entriesValue[slot];
        }

        public IEnumerator<TElement> GetEnumerator()
        {
            foreach (var slot in indexes)
            {
                CheckVersion();
                yield return lookup.entriesValue[slot];
            }
        }

        IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

        void ICollection<TElement>.Add(TElement item) => throw new NotSupportedException();

        void ICollection<TElement>.Clear() => throw new NotSupportedException();

        bool ICollection<TElement>.Remove(TElement item) => throw new NotSupportedException();

        private void CheckVersion()
        {
            if (version != lookup.version)
                throw new InvalidOperationException(SR.InvalidOperation_EnumFailedVersion);
        }
    }
}
