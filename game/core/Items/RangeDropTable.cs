namespace Borvane.Game.Core;

/// <summary>A random reward: every slot yields one of its items at most.</summary>
public sealed class RangeDropTable : ItemData
{
    [Stored]
    private bool shouldResolveOnAcquisition;

    [Stored]
    private RangeDropTableSlot[] rangeDropTableSlots = [];

    public bool ShouldResolveOnAcquisition => shouldResolveOnAcquisition;

    public IReadOnlyList<RangeDropTableSlot> RangeDropTableSlots => rangeDropTableSlots;

    /// <summary>Appends how likely each item is.</summary>
    public void GetDropTableItemProbabilities(List<DropTableItemProbability> probabilities, float parentProbability)
    {
        foreach (var slot in rangeDropTableSlots)
            slot.GetDropTableItemProbabilities(probabilities, parentProbability);
    }
}

/// <summary>One draw among weighted items.</summary>
public sealed class RangeDropTableSlot
{
    /// <summary>Above the sum of the weights it leaves room to draw nothing.</summary>
    public float TotalWeightOverride;

    public RangeDropTableSlotItem[] RangeDropTableSlotItems = [];

    /// <summary>A random item, or none.</summary>
    public RangeDropTableSlotItem? GetRandomSlotItem()
    {
        var left = World.Current.Random.Share() * TotalWeight();
        foreach (var item in RangeDropTableSlotItems)
        {
            left -= item.Weight;
            if (left <= 0)
                return item;
        }

        return null;
    }

    public void GetDropTableItemProbabilities(List<DropTableItemProbability> probabilities, float parentProbability)
    {
        var total = TotalWeight();
        foreach (var item in RangeDropTableSlotItems)
            item.GetDropTableItemProbabilities(probabilities, item.Weight / total * parentProbability);
    }

    private float TotalWeight()
    {
        var sum = 0f;
        foreach (var item in RangeDropTableSlotItems)
            sum += item.Weight;

        return Math.Max(sum, TotalWeightOverride);
    }
}

/// <summary>One of several items, so many of it.</summary>
public sealed class RangeDropTableSlotItem
{
    public DropEntry[] DropEntries = [];
    public RangeEntry RangeEntry = new();
    public float Weight;

    public ItemData? GetRandomItemData()
    {
        var left = World.Current.Random.Share() * TotalWeight();
        foreach (var entry in DropEntries)
        {
            left -= entry.Weight;
            if (left <= 0)
                return entry.ItemData;
        }

        return null;
    }

    public int GetRandomCount() => World.Current.Random.Range(RangeEntry.Min, RangeEntry.Max);

    public void GetDropTableItemProbabilities(List<DropTableItemProbability> probabilities, float parentProbability)
    {
        var total = TotalWeight();
        foreach (var entry in DropEntries)
            probabilities.Add(new(entry.ItemData, entry.Weight / total * parentProbability, RangeEntry));
    }

    private float TotalWeight()
    {
        var sum = 0f;
        foreach (var entry in DropEntries)
            sum += entry.Weight;

        return sum;
    }
}

public sealed class DropEntry
{
    public ItemData ItemData = null!;
    public float Weight;
}

/// <summary>How many: from min up to, but not including, max; min when both are equal.</summary>
public sealed class RangeEntry
{
    public int Min;
    public int Max;
}

/// <summary>What a player is told about one item of a table.</summary>
public readonly record struct DropTableItemProbability(ItemData ItemData, float Probability, RangeEntry Range);
