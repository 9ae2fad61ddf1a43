using Borvane.Engine;

namespace WQZ.Utility.DropTable;

/// <summary>The items that may drop, and how many at once, each with a weight.</summary>
public sealed class DropTable : IEquatable<DropTable>
{
    public List<IntEntry> CountWeightEntries = [];
    public List<ItemEntry> ItemWeightEntries = [];

    private Dictionary<int, float>? countWeights;
    private Dictionary<DataAsset, float>? itemWeights;

    /// <summary>The weight of each count. Later changes of the entries are ignored once this has been read.</summary>
    public IReadOnlyDictionary<int, float> CountWeights =>
        countWeights ??= CountWeightEntries.ToDictionary(entry => entry.Key, entry => entry.Weight);

    /// <summary>The weight of each item. Later changes of the entries are ignored once this has been read.</summary>
    public IReadOnlyDictionary<DataAsset, float> ItemWeights =>
        itemWeights ??= ItemWeightEntries.ToDictionary(entry => entry.Key!, entry => entry.Weight);

    /// <summary>Whether both have the same entries, in any order.</summary>
    public bool Equals(DropTable? other) => other is not null
        && HaveSame(CountWeightEntries, other.CountWeightEntries)
        && HaveSame(ItemWeightEntries, other.ItemWeightEntries);

    public override bool Equals(object? other) => Equals(other as DropTable);

    public override int GetHashCode() => HashCode.Combine(CountWeightEntries, ItemWeightEntries);

    private static bool HaveSame<T>(List<T> a, List<T> b) => a.Count == b.Count && a.TrueForAll(b.Contains) && b.TrueForAll(a.Contains);
}

/// <summary>
/// Drop tables that several areas share. A collection should have only one, as weights are accumulated for each table by itself.
/// </summary>
public sealed class DropTableCollection : DataAsset
{
    public List<DropTable> DropTables = [];
}
