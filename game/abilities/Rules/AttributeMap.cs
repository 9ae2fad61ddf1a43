using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Borvane.Game.Abilities;

/// <summary>
/// A character's attribute values in the order in which they were added, which is also the order of recomputation. With some
/// twenty attributes a linear search is faster than hashing.
/// </summary>
public sealed class AttributeMap : IReadOnlyDictionary<AttributeScriptableObject, AttributeValue>
{
    private AttributeScriptableObject[] keys = new AttributeScriptableObject[32];
    private AttributeValue[] values = new AttributeValue[32];

    public int Count { get; private set; }

    public IEnumerable<AttributeScriptableObject> Keys => keys.Take(Count);

    public IEnumerable<AttributeValue> Values => values.Take(Count);

    public AttributeValue this[AttributeScriptableObject attribute]
    {
        get => TryGetValue(attribute, out var value)
            ? value
            : throw new KeyNotFoundException($"The character has no attribute '{attribute.Name}'.");
        set
        {
            var index = IndexOf(attribute);
            if (index < 0)
                Append(attribute, value);
            else
                values[index] = value;
        }
    }

    public AttributeScriptableObject KeyAt(int index) => keys[index];

    public ref AttributeValue At(int index) => ref values[index];

    public int IndexOf(AttributeScriptableObject attribute)
    {
        for (var i = 0; i < Count; i++)
        {
            if (ReferenceEquals(keys[i], attribute))
                return i;
        }

        for (var i = 0; i < Count; i++)
        {
            if (keys[i].Equals(attribute))
                return i;
        }

        return -1;
    }

    public void Add(AttributeScriptableObject attribute, AttributeValue value)
    {
        if (IndexOf(attribute) >= 0)
            throw new ArgumentException($"The character has the attribute '{attribute.Name}' already.", nameof(attribute));

        Append(attribute, value);
    }

    public bool Remove(AttributeScriptableObject attribute)
    {
        var index = IndexOf(attribute);
        if (index < 0)
            return false;

        Count--;
        Array.Copy(keys, index + 1, keys, index, Count - index);
        Array.Copy(values, index + 1, values, index, Count - index);
        return true;
    }

    public void Clear()
    {
        Array.Clear(keys, 0, Count);
        Count = 0;
    }

    public void CopyFrom(AttributeMap other)
    {
        Clear();
        for (var i = 0; i < other.Count; i++)
            Append(other.keys[i], other.values[i]);
    }

    /// <summary>Whether both hold the same values in the same order.</summary>
    public bool HasValuesOf(AttributeMap other) => values.AsSpan(0, Count).SequenceEqual(other.values.AsSpan(0, other.Count));

    public bool ContainsKey(AttributeScriptableObject attribute) => IndexOf(attribute) >= 0;

    public bool TryGetValue(AttributeScriptableObject attribute, [MaybeNullWhen(false)] out AttributeValue value)
    {
        var index = IndexOf(attribute);
        value = index < 0 ? default : values[index];
        return index >= 0;
    }

    public IEnumerator<KeyValuePair<AttributeScriptableObject, AttributeValue>> GetEnumerator()
    {
        for (var i = 0; i < Count; i++)
            yield return new(keys[i], values[i]);
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private void Append(AttributeScriptableObject attribute, AttributeValue value)
    {
        if (Count == keys.Length)
        {
            Array.Resize(ref keys, Count * 2);
            Array.Resize(ref values, Count * 2);
        }

        keys[Count] = attribute;
        values[Count++] = value;
    }
}
