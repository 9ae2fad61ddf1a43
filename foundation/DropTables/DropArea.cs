using Borvane.Engine;

namespace WQZ.Utility.DropTable;

/// <summary>A circular area on the ground where items drop.</summary>
public abstract class DropArea<T>
    where T : DataAsset
{
    public Vector3 Position;
    public Quaternion Rotation = Quaternion.Identity;

    /// <summary>0 to 20 metres.</summary>
    public float Radius;

    public DropTableCollection? DropTableCollection;

    public string DisplayName { get; protected set; } = "Drop Area";

    /// <summary>The items that may drop here, with accumulated weights; empty before <see cref="Init"/>.</summary>
    public List<DropTableElement<T>> WeightedDropTable { get; private set; } = [];

    /// <summary>How many items may drop here, with accumulated weights; empty before <see cref="Init"/>.</summary>
    public List<CountTableElement> CountDropTable { get; private set; } = [];

    /// <summary>Rebuilds both tables from the collection.</summary>
    public virtual void Init()
    {
        WeightedDropTable = [];
        CountDropTable = [];
        foreach (var table in DropTableCollection!.DropTables)
            AddTable(table);
    }

    /// <summary>Whether an item may drop here.</summary>
    protected virtual bool CanAddItemWeightEntry(T? dropTableItemWeightEntryKey) => true;

    private void AddTable(DropTable table)
    {
        var itemWeight = 0f;
        foreach (var entry in table.ItemWeightEntries)
        {
            var item = entry.Key as T;
            if (CanAddItemWeightEntry(item))
                WeightedDropTable.Add(new(item, itemWeight += entry.Weight));
        }

        var countWeight = 0f;
        foreach (var entry in table.CountWeightEntries)
            CountDropTable.Add(new(entry.Key, countWeight += entry.Weight));
    }
}

/// <summary>The drop areas of one kind on a map.</summary>
public abstract class DropAreaCollection<T, U> : DataAsset
    where T : DropArea<U>, new()
    where U : DataAsset
{
    public List<T> DropAreas = [];
}
