using Borvane.Game.Core;

namespace Borvane.Game.Combat;

/// <summary>Converts the values of a throwable gadget into points for the item screens.</summary>
public sealed class GadgetProjectileAbilityStatsConfig : StatsConfigBase<GadgetProjectileAbilityStatsConfig.Stat, AttributeRange<float>>
{
    public enum Stat
    {
        Damage = 0,
        MaxThrowRange = 1,
        Aoe = 2,
        DetonationTime = 3,
    }

    /// <summary>Returns the points for a value. If no range contains it, returns false and the minimum.</summary>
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
