using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Borvane.Game.Core;

/// <summary>An asset that holds others and finds them by a key, in the order of the data.</summary>
public abstract class ScriptableRepository<TKey, TValue> : DataAsset, IReadOnlyDictionary<TKey, TValue>
    where TKey : notnull
{
    [Stored]
    protected TValue[] items = [];

    protected IReadOnlyDictionary<TKey, TValue>? dictionary;

    public int Count => GetDictionary().Count;

    public IEnumerable<TKey> Keys => GetDictionary().Keys;

    public IEnumerable<TValue> Values => GetDictionary().Values;

    public TValue this[TKey key] => GetDictionary()[key];

    public bool ContainsKey(TKey key) => GetDictionary().ContainsKey(key);

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value) => GetDictionary().TryGetValue(key, out value);

    public IEnumerator<KeyValuePair<TKey, TValue>> GetEnumerator() => GetDictionary().GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>Fills <see cref="dictionary"/> from <see cref="items"/>.</summary>
    [MemberNotNull(nameof(dictionary))]
    protected abstract void InitDictionary();

    private IReadOnlyDictionary<TKey, TValue> GetDictionary()
    {
        if (dictionary is null || dictionary.Count != items.Length)
            InitDictionary();

        return dictionary;
    }
}
