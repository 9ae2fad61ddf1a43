namespace Borvane.Game.Core;

/// <summary>What the points of a stat are worth: the value for n points stands at n − <see cref="MinPoints"/>.</summary>
public abstract class StatsConfigBase<TU, TV> : DataAsset
{
    [Stored]
    public StatValuesPair<TU, TV>[] StatValues { get; private set; } = [];

    [Stored]
    private AttributeRange<int> pointsRange;

    public int MinPoints => pointsRange.Min;

    public int MaxPoints => pointsRange.Max;
}

/// <summary>A stat, and its value for each number of points.</summary>
public struct StatValuesPair<TU, TV>
{
    public TU Stat;
    public TV[] Values;
}

/// <summary>The least and the most that something can be.</summary>
public struct AttributeRange<T>
{
    public T Min;
    public T Max;
}
