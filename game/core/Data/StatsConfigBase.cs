namespace Borvane.Game.Core;

/// <summary>Converts points of a stat to values: the value for n points is at index n − <see cref="MinPoints"/>.</summary>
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

/// <summary>The minimum and the maximum of a value.</summary>
public struct AttributeRange<T>
{
    public T Min;
    public T Max;
}
