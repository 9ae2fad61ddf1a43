namespace Borvane.Game.Core;

/// <summary>A random reward: every slot yields one of its items at most.</summary>
public sealed class RangeDropTable : ItemData
{
    [Stored]
    public bool ShouldResolveOnAcquisition { get; private set; }

    [Stored]
    private RangeDropTableSlot[] rangeDropTableSlots = [];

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
    /// <summary>If it is above the sum of the weights, the draw may yield nothing.</summary>
    [Range(0, 1_000_000)]
    public float TotalWeightOverride;

    public RangeDropTableSlotItem[] RangeDropTableSlotItems = [];

    /// <summary>Draws a random item, or null.</summary>
    /// <param name="random">The random numbers to use instead of the world's.</param>
    public RangeDropTableSlotItem? GetRandomSlotItem(RandomSource? random = null) =>
        WeightedDraw.From(RangeDropTableSlotItems, item => item.Weight, TotalWeight(), random);

    public void GetDropTableItemProbabilities(List<DropTableItemProbability> probabilities, float parentProbability)
    {
        var total = TotalWeight();
        foreach (var item in RangeDropTableSlotItems)
            item.GetDropTableItemProbabilities(probabilities, item.Weight / total * parentProbability);
    }

    private float TotalWeight() => Math.Max(RangeDropTableSlotItems.Sum(item => item.Weight), TotalWeightOverride);
}

/// <summary>One of several items, in a random quantity.</summary>
public sealed class RangeDropTableSlotItem
{
    public DropEntry[] DropEntries = [];
    public RangeEntry RangeEntry = new();

    [Range(0, 1_000_000)]
    public float Weight;

    /// <inheritdoc cref="RangeDropTableSlot.GetRandomSlotItem"/>
    public ItemData? GetRandomItemData(RandomSource? random = null) => WeightedDraw.From(DropEntries, entry => entry.Weight, TotalWeight(), random)?.ItemData;

    public int GetRandomCount() => World.Current.Random.Range(RangeEntry.Min, RangeEntry.Max);

    public void GetDropTableItemProbabilities(List<DropTableItemProbability> probabilities, float parentProbability)
    {
        var total = TotalWeight();
        foreach (var entry in DropEntries)
            probabilities.Add(new(entry.ItemData, entry.Weight / total * parentProbability, RangeEntry));
    }

    private float TotalWeight() => DropEntries.Sum(entry => entry.Weight);
}

/// <summary>An item and its weight in the draw.</summary>
public sealed class DropEntry
{
    public ItemData ItemData = null!;

    [Range(0, 1_000_000)]
    public float Weight;
}

/// <summary>A random quantity: from min up to, but not including, max; min if both are equal.</summary>
public sealed class RangeEntry
{
    public int Min;
    public int Max;
}

/// <summary>The probability and quantity of one item of a table, as shown to players.</summary>
public readonly record struct DropTableItemProbability(ItemData ItemData, float Probability, RangeEntry Range);

file static class WeightedDraw
{
    /// <summary>
    /// Draws an element with a probability by weight. Returns null if the total exceeds the sum of the weights and the excess was
    /// drawn.
    /// </summary>
    public static T? From<T>(T[] all, Func<T, float> weightOf, float total, RandomSource? random)
        where T : class
    {
        var left = (random ?? World.Current.Random).Share() * total;
        foreach (var one in all)
        {
            left -= weightOf(one);
            if (left <= 0)
                return one;
        }

        return null;
    }
}
