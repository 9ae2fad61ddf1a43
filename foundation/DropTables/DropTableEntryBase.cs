using Borvane.Engine;

namespace WQZ.Utility.DropTable;

/// <summary>One possible outcome and how much it weighs against the others of its table.</summary>
public abstract class DropTableEntryBase<T>
{
    public T Key = default!;

    [Range(0, 1_000_000)]
    public float Weight;

    public override bool Equals(object? other) =>
        other is DropTableEntryBase<T> entry && EqualityComparer<T>.Default.Equals(Key, entry.Key) && Weight.Equals(entry.Weight);

    public override int GetHashCode() => HashCode.Combine(Key, Weight);
}

/// <summary>How many things drop.</summary>
public sealed class IntEntry : DropTableEntryBase<int>;

/// <summary>What drops.</summary>
public sealed class ItemEntry : DropTableEntryBase<DataAsset?>;
