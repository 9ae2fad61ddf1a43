using Borvane.Engine;

namespace WQZ.Utility.DropTable;

/// <summary>A round place on the ground where things drop.</summary>
public abstract class DropArea<T>
    where T : DataAsset
{
    public Vector3 Position;
    public Quaternion Rotation = Quaternion.Identity;

    /// <summary>0 to 20 metres.</summary>
    public float Radius;

    public DropTableCollection? DropTableCollection;

    public string DisplayName { get; protected set; } = "Drop Area";

    /// <summary>What drops here, with running sums of the weights; empty before <see cref="Init"/>.</summary>
    public List<DropTableElement<T>> WeightedDropTable { get; private set; } = [];

    /// <summary>How many drop here, with running sums of the weights; empty before <see cref="Init"/>.</summary>
    public List<CountTableElement> CountDropTable { get; private set; } = [];

    /// <summary>Builds both tables anew from the collection.</summary>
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

/// <summary>The places of one kind on a map.</summary>
public abstract class DropAreaCollection<T, U> : DataAsset
    where T : DropArea<U>, new()
    where U : DataAsset
{
    public List<T> DropAreas = [];
}
