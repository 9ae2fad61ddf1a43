using System.Collections;

namespace WQZ.Utility.SerializableCollections;

/// <content>The untyped interfaces, and copies into arrays of any type.</content>
public partial class SerializableDictionary<TKey, TValue>
{
    ICollection IDictionary.Keys => Keys;

    ICollection IDictionary.Values => Values;

    bool IDictionary.IsFixedSize => false;

    bool IDictionary.IsReadOnly => false;

    bool ICollection.IsSynchronized => false;

    object ICollection.SyncRoot => SyncRoot;

    private object SyncRoot => syncRoot ?? Interlocked.CompareExchange(ref syncRoot, new object(), null) ?? syncRoot;

    object? IDictionary.this[object key]
    {
        get => IsCompatibleKey(key) && FindEntry((TKey)key) is var slot and >= 0 ? entriesValue[slot] : null;
        set
        {
            CheckPair(key, value);
            this[(TKey)key] = (TValue)value!;
        }
    }

    void IDictionary.Add(object key, object? value)
    {
        CheckPair(key, value);
        Add((TKey)key, (TValue)value!);
    }

    bool IDictionary.Contains(object key) => IsCompatibleKey(key) && ContainsKey((TKey)key);

    void IDictionary.Remove(object key)
    {
        if (IsCompatibleKey(key))
            Remove((TKey)key);
    }

    IDictionaryEnumerator IDictionary.GetEnumerator() => new Enumerator(this, Enumerator.DictEntry);

    void ICollection.CopyTo(Array array, int index)
    {
        if (array is DictionaryEntry[] entries)
            CopySlots(entries, index, slot => new DictionaryEntry(entriesKey[slot]!, entriesValue[slot]));
        else
            CopySlotsUntyped(array, index, PairAt);
    }

    private static bool IsCompatibleKey(object key)
    {
        ArgumentNullException.ThrowIfNull(key);
        return key is TKey;
    }

    private static void CheckPair(object key, object? value)
    {
        ArgumentNullException.ThrowIfNull(key);
        if (value is null && default(TValue) is not null)
            throw new ArgumentNullException(nameof(value));

        if (key is not TKey)
            throw new ArgumentException(SR.Arg_WrongType, nameof(key));

        if (value is not (null or TValue))
            throw new ArgumentException(SR.Arg_WrongType, nameof(value));
    }

    private void CheckRoom(Array array, int index)
    {
        if (index < 0 || index > array.Length)
            throw new ArgumentOutOfRangeException(nameof(index), index, SR.ArgumentOutOfRange_Index);

        if (array.Length - index < Count)
            throw new ArgumentException(SR.Arg_ArrayPlusOffTooSmall);
    }

    /// <summary>Copies something of each pair: the pair, its key or its value.</summary>
    private void CopySlots<T>(T[] array, int index, Func<int, T> read)
    {
        ArgumentNullException.ThrowIfNull(array);
        CheckRoom(array, index);
        for (var slot = 0; slot < count; slot++)
        {
            if (IsLive(slot))
                array[index++] = read(slot);
        }
    }

    private void CopySlotsUntyped<T>(Array array, int index, Func<int, T> read)
    {
        ArgumentNullException.ThrowIfNull(array);
        if (array.Rank != 1)
            throw new ArgumentException(SR.Arg_RankMultiDimNotSupported, nameof(array));

        if (array.GetLowerBound(0) != 0)
            throw new ArgumentException(SR.Arg_NonZeroLowerBound, nameof(array));

        CheckRoom(array, index);
        // Compares exact types, as a cast also accepts arrays of related types.
        if (array.GetType() == typeof(T[]))
        {
            CopySlots((T[])array, index, read);
            return;
        }

        try
        {
            CopySlots(array as object?[] ?? throw new ArrayTypeMismatchException(), index, slot => read(slot));
        }
        catch (ArrayTypeMismatchException)
        {
            throw new ArgumentException(SR.Argument_InvalidArrayType, nameof(array));
        }
    }
}
