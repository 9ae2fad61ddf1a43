using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Reactive;

namespace Borvane.Engine;

public readonly record struct DictionaryAdd<TKey, TValue>(TKey Key, TValue Value);

public readonly record struct DictionaryRemove<TKey, TValue>(TKey Key, TValue Value);

public readonly record struct DictionaryReplace<TKey, TValue>(TKey Key, TValue OldValue, TValue NewValue);

/// <summary>A dictionary whose changes can be watched. It is walked in the order in which its keys were added.</summary>
public interface IReadOnlyReactiveDictionary<TKey, TValue> : IReadOnlyDictionary<TKey, TValue>
{
    IObservable<DictionaryAdd<TKey, TValue>> Added { get; }

    IObservable<DictionaryRemove<TKey, TValue>> Removed { get; }

    IObservable<DictionaryReplace<TKey, TValue>> Replaced { get; }

    /// <summary>The dictionary was cleared; its entries are not reported as removed.</summary>
    IObservable<Unit> Cleared { get; }

    /// <summary>The number of entries: at once, then whenever it changes.</summary>
    IObservable<int> Counts { get; }
}

/// <inheritdoc cref="IReadOnlyReactiveDictionary{TKey, TValue}"/>
public sealed class ReactiveDictionary<TKey, TValue> : IReadOnlyReactiveDictionary<TKey, TValue>
    where TKey : notnull
{
    private readonly OrderedDictionary<TKey, TValue> entries = [];
    private readonly Subscribers<DictionaryAdd<TKey, TValue>> added = new();
    private readonly Subscribers<DictionaryRemove<TKey, TValue>> removed = new();
    private readonly Subscribers<DictionaryReplace<TKey, TValue>> replaced = new();
    private readonly Subscribers<Unit> cleared = new();
    private readonly ReactiveProperty<int> counts = new();

    public IObservable<DictionaryAdd<TKey, TValue>> Added => added;

    public IObservable<DictionaryRemove<TKey, TValue>> Removed => removed;

    public IObservable<DictionaryReplace<TKey, TValue>> Replaced => replaced;

    public IObservable<Unit> Cleared => cleared;

    public IObservable<int> Counts => counts;

    public int Count => entries.Count;

    public OrderedDictionary<TKey, TValue>.KeyCollection Keys => entries.Keys;

    public OrderedDictionary<TKey, TValue>.ValueCollection Values => entries.Values;

    IEnumerable<TKey> IReadOnlyDictionary<TKey, TValue>.Keys => entries.Keys;

    IEnumerable<TValue> IReadOnlyDictionary<TKey, TValue>.Values => entries.Values;

    /// <summary>Setting a key that is there replaces its value in its place.</summary>
    public TValue this[TKey key]
    {
        get => entries[key];
        set
        {
            var index = entries.IndexOf(key);
            if (index < 0)
            {
                Add(key, value);
                return;
            }

            var old = entries.GetAt(index).Value;
            entries.SetAt(index, value);
            replaced.Tell(new(key, old, value));
        }
    }

    public void Add(TKey key, TValue value)
    {
        entries.Add(key, value);
        added.Tell(new(key, value));
        counts.Value = Count;
    }

    public bool Remove(TKey key)
    {
        if (!entries.Remove(key, out var value))
            return false;

        removed.Tell(new(key, value));
        counts.Value = Count;
        return true;
    }

    public void Clear()
    {
        entries.Clear();
        cleared.Tell(Unit.Default);
        counts.Value = Count;
    }

    public bool ContainsKey(TKey key) => entries.ContainsKey(key);

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value) => entries.TryGetValue(key, out value);

    public OrderedDictionary<TKey, TValue>.Enumerator GetEnumerator() => entries.GetEnumerator();

    IEnumerator<KeyValuePair<TKey, TValue>> IEnumerable<KeyValuePair<TKey, TValue>>.GetEnumerator() => entries.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => entries.GetEnumerator();
}
