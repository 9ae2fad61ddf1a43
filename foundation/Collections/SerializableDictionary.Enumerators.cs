using System.Collections;

namespace WQZ.Utility.SerializableCollections;

/// <content>The enumerators. They throw when the dictionary has changed.</content>
public partial class SerializableDictionary<TKey, TValue>
{
    /// <summary>Enumerates the pairs.</summary>
    public struct Enumerator : IEnumerator<KeyValuePair<TKey, TValue>>, IDictionaryEnumerator
    {
        internal const int DictEntry = 1;
        internal const int KeyValuePair = 2;

        private readonly int getEnumeratorRetType;
        private SlotWalk walk;

        internal Enumerator(SerializableDictionary<TKey, TValue> dictionary, int getEnumeratorRetType)
        {
            walk = new(dictionary);
            this.getEnumeratorRetType = getEnumeratorRetType;
        }

        public KeyValuePair<TKey, TValue> Current { get; private set; }

        readonly object IEnumerator.Current => getEnumeratorRetType == DictEntry ? Entry : Checked;

        public readonly DictionaryEntry Entry => new(Checked.Key!, Checked.Value);

        readonly object IDictionaryEnumerator.Key => Checked.Key!;

        readonly object? IDictionaryEnumerator.Value => Checked.Value;

        private readonly KeyValuePair<TKey, TValue> Checked => walk.Check(Current);

        public bool MoveNext()
        {
            var isThere = walk.MoveNext(out var slot);
            Current = isThere ? walk.Dictionary.PairAt(slot) : default;
            return isThere;
        }

        public readonly void Dispose()
        {
        }

        void IEnumerator.Reset()
        {
            walk.Reset();
            Current = default;
        }
    }

    /// <summary>Goes through the used slots in their order.</summary>
    private struct SlotWalk(SerializableDictionary<TKey, TValue> dictionary)
    {
        private readonly int version = dictionary.version;

        /// <summary>The next slot to look at; one past the used slots at the end.</summary>
        private int index;

        public SerializableDictionary<TKey, TValue> Dictionary { get; } = dictionary;

        public bool MoveNext(out int slot)
        {
            CheckVersion();
            while ((uint)index < (uint)Dictionary.count)
            {
                slot = index++;
                if (Dictionary.IsLive(slot))
                    return true;
            }

            slot = -1;
            index = Dictionary.count + 1;
            return false;
        }

        public void Reset()
        {
            CheckVersion();
            index = 0;
        }

        /// <summary>Returns the current element. Throws before the first and after the last one.</summary>
        public readonly T Check<T>(T current) => index == 0 || index == Dictionary.count + 1
            ? throw new InvalidOperationException(SR.InvalidOperation_EnumOpCantHappen)
            : current;

        private readonly void CheckVersion()
        {
            if (version != Dictionary.version)
                throw new InvalidOperationException(SR.InvalidOperation_EnumFailedVersion);
        }
    }
}
