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
}
