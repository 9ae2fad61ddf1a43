using Borvane.Game.Core;

namespace Borvane.Game.Combat;

/// <summary>How the item screens turn a thrown gadget's values into points.</summary>
public sealed class GadgetProjectileAbilityStatsConfig : StatsConfigBase<GadgetProjectileAbilityStatsConfig.Stat, AttributeRange<float>>
{
    public enum Stat
    {
        Damage = 0,
        MaxThrowRange = 1,
        Aoe = 2,
        DetonationTime = 3,
    }

    /// <summary>The points for a value; the fewest where the table does not know it.</summary>
    public bool TryConvertToPoints(Stat stat, float value, out int points)
    {
        points = MinPoints;
        if (Array.Find(StatValues, pair => pair.Stat == stat).Values is not { } ranges)
            return false;

        var range = Array.FindIndex(ranges, range => range.Min <= value && value <= range.Max);
        if (range < 0)
        {
            World.Current.Log.Error($"Unable to convert {value} to points, returning min {points}", this);
            return false;
        }

        points += range;
        return true;
    }
}
