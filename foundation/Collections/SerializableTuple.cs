using Borvane.Engine;

namespace WQZ.Utility.SerializableCollections;

/// <summary>Two values that an asset can store together.</summary>
public abstract class SerializableTuple<T1, T2> : IEquatable<SerializableTuple<T1, T2>>
{
    [Stored]
    private T1 item1;

    [Stored]
    private T2 item2;

    protected SerializableTuple()
        : this(default!, default!)
    {
    }

    protected SerializableTuple(T1 item1, T2 item2)
    {
        this.item1 = item1;
        this.item2 = item2;
    }

    public T1 Item1 => item1;

    public T2 Item2 => item2;

    public bool Equals(SerializableTuple<T1, T2>? other) =>
        other is not null && TupleRules.AreEqual(item1, other.item1) && TupleRules.AreEqual(item2, other.item2);

    public override int GetHashCode() => TupleRules.Combine(TupleRules.Hash(item1), TupleRules.Hash(item2));

    public override string ToString() => $"({item1}, {item2})";
}

/// <summary>Three values that an asset can store together.</summary>
public abstract class SerializableTuple<T1, T2, T3> : IEquatable<SerializableTuple<T1, T2, T3>>
{
    [Stored]
    private T1 item1;

    [Stored]
    private T2 item2;

    [Stored]
    private T3 item3;

    protected SerializableTuple()
        : this(default!, default!, default!)
    {
    }

    protected SerializableTuple(T1 item1, T2 item2, T3 item3)
    {
        this.item1 = item1;
        this.item2 = item2;
        this.item3 = item3;
    }

    public T1 Item1 => item1;

    public T2 Item2 => item2;

    public T3 Item3 => item3;

    public bool Equals(SerializableTuple<T1, T2, T3>? other) => other is not null
        && TupleRules.AreEqual(item1, other.item1)
        && TupleRules.AreEqual(item2, other.item2)
        && TupleRules.AreEqual(item3, other.item3);

    public override int GetHashCode() =>
        TupleRules.Combine(TupleRules.Combine(TupleRules.Hash(item1), TupleRules.Hash(item2)), TupleRules.Hash(item3));

    public override string ToString() => $"({item1}, {item2}, {item3})";
}

/// <summary>Four values that an asset can store together.</summary>
public abstract class SerializableTuple<T1, T2, T3, T4> : IEquatable<SerializableTuple<T1, T2, T3, T4>>
{
    [Stored]
    private T1 item1;

    [Stored]
    private T2 item2;

    [Stored]
    private T3 item3;

    [Stored]
    private T4 item4;

    protected SerializableTuple()
        : this(default!, default!, default!, default!)
    {
    }

    protected SerializableTuple(T1 item1, T2 item2, T3 item3, T4 item4)
    {
        this.item1 = item1;
        this.item2 = item2;
        this.item3 = item3;
        this.item4 = item4;
    }

    public T1 Item1 => item1;

    public T2 Item2 => item2;

    public T3 Item3 => item3;

    public T4 Item4 => item4;

    public bool Equals(SerializableTuple<T1, T2, T3, T4>? other) => other is not null
        && TupleRules.AreEqual(item1, other.item1)
        && TupleRules.AreEqual(item2, other.item2)
        && TupleRules.AreEqual(item3, other.item3)
        && TupleRules.AreEqual(item4, other.item4);

    public override int GetHashCode() => TupleRules.Combine(
        TupleRules.Combine(TupleRules.Hash(item1), TupleRules.Hash(item2)),
        TupleRules.Combine(TupleRules.Hash(item3), TupleRules.Hash(item4)));

    public override string ToString() => $"({item1}, {item2}, {item3}, {item4})";
}

/// <summary>How the items of tuples are compared and hashed.</summary>
internal static class TupleRules
{
    public static bool AreEqual<T>(T a, T b) => EqualityComparer<T>.Default.Equals(a, b);

    public static int Hash<T>(T item) => item is null ? 0 : StableComparer<T>.Default.GetHashCode(item);

    public static int Combine(int a, int b) => unchecked(a * 33) ^ b;
}
