using Borvane.Engine;

namespace WQZ.Utility.DropTable;

/// <summary>A possible outcome and its weight relative to the others of its table.</summary>
public abstract class DropTableEntryBase<T>
{
    public T Key = default!;

    [Range(0, 1_000_000)]
    public float Weight;

    public override bool Equals(object? other) =>
        other is DropTableEntryBase<T> entry && EqualityComparer<T>.Default.Equals(Key, entry.Key) && Weight.Equals(entry.Weight);

    public override int GetHashCode() => HashCode.Combine(Key, Weight);
}

/// <summary>A number of items that may drop.</summary>
public sealed class IntEntry : DropTableEntryBase<int>;

/// <summary>An item that may drop.</summary>
public sealed class ItemEntry : DropTableEntryBase<DataAsset?>;
