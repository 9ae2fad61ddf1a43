using Borvane.Game.Abilities;

namespace Borvane.Game.Core;

/// <summary>
/// How a hero's stats are rolled: each starts at its minimum, then random stats are raised until all points are spent.
/// </summary>
public sealed class StatsDistributionTable : ItemData
{
    [Stored]
    public uint TotalPoints { get; private set; }

    [Stored]
    public SerializableDictionary<AttributeScriptableObject, AttributeRange<uint>> StatsRangeLookup { get; private set; } = [];
}
