using System.Collections;
using System.Diagnostics;

namespace WQZ.Utility.SerializableCollections;

/// <content>Live, read-only views of the keys and of the values.</content>
public partial class SerializableDictionary<TKey, TValue>
{
    [DebuggerTypeProxy(typeof(DictionaryKeyCollectionDebugView<,>))]
    public sealed class KeyCollection(SerializableDictionary<TKey, TValue> dictionary)
        : View<TKey>(dictionary, SR.NotSupported_KeyCollectionSet)
    {
        private protected override TKey ItemAt(int slot) => Dictionary.entriesKey[slot];

        private protected override bool Has(TKey item) => Dictionary.ContainsKey(item);
    }

    [DebuggerTypeProxy(typeof(DictionaryValueCollectionDebugView<,>))]
    public sealed class ValueCollection(SerializableDictionary<TKey, TValue> dictionary)
        : View<TValue>(dictionary, SR.NotSupported_ValueCollectionSet)
    {
        private protected override TValue ItemAt(int slot) => Dictionary.entriesValue[slot];

        private protected override bool Has(TValue item) => Dictionary.ContainsValue(item);
    }

    /// <summary>The base of both views.</summary>
    public abstract class View<T> : ICollection<T>, ICollection
    {
        private readonly string refusal;

        private protected View(SerializableDictionary<TKey, TValue> dictionary, string refusal)
        {
            ArgumentNullException.ThrowIfNull(dictionary);
            Dictionary = dictionary;
            this.refusal = refusal;
        }

        public int Count => Dictionary.Count;

        bool ICollection<T>.IsReadOnly => true;

        bool ICollection.IsSynchronized => false;

        object ICollection.SyncRoot => Dictionary.SyncRoot;

        private protected SerializableDictionary<TKey, TValue> Dictionary { get; }

        public Enumerator GetEnumerator() => new(this);

        public void CopyTo(T[] array, int index) => Dictionary.CopySlots(array, index, ItemAt);

        void ICollection.CopyTo(Array array, int index) => Dictionary.CopySlotsUntyped(array, index, ItemAt);

        bool ICollection<T>.Contains(T item) => Has(item);

        void ICollection<T>.Add(T item) => throw new NotSupportedException(refusal);

        bool ICollection<T>.Remove(T item) => throw new NotSupportedException(refusal);

        void ICollection<T>.Clear() => throw new NotSupportedException(refusal);

        IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();

        IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

        private protected abstract T ItemAt(int slot);

        private protected abstract bool Has(T item);

        /// <summary>Enumerates the keys or the values.</summary>
        public struct Enumerator : IEnumerator<T>
        {
            private readonly View<T> view;
            private SlotWalk walk;

            internal Enumerator(View<T> view)
            {
                this.view = view;
                walk = new(view.Dictionary);
                Current = default!;
            }

            public T Current { get; private set; }

            readonly object? IEnumerator.Current => walk.Check(Current);

            public bool MoveNext()
            {
                var isThere = walk.MoveNext(out var slot);
                Current = isThere ? view.ItemAt(slot) : default!;
                return isThere;
            }

            public readonly void Dispose()
            {
            }

            void IEnumerator.Reset()
            {
                walk.Reset();
                Current = default!;
            }
        }
    }
}
