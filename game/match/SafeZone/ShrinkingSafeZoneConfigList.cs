using Borvane.Game.Abilities;

namespace Borvane.Game.Match;

/// <summary>The rounds of the safe zone, in order.</summary>
public sealed class ShrinkingSafeZoneConfigList : DataAsset
{
    public List<ShrinkingSafeZoneConfig> ShrinkingSafeZoneConfigs = [];
}

/// <summary>One round: the ring waits, then shrinks.</summary>
public struct ShrinkingSafeZoneConfig
{
    /// <summary>Seconds until it begins to shrink.</summary>
    public float pauseDuration;

    /// <summary>Seconds that it shrinks.</summary>
    public float shrinkDuration;

    /// <summary>Applied to whoever has been outside for an interval.</summary>
    public GameplayEffectScriptableObject damageEffect;

    /// <summary>Seconds outside for one application.</summary>
    public float damageInterval;

    /// <summary>How much smaller the new circle is than the old one.</summary>
    public float shrinkPercentageOfPreviousRadius;

    /// <summary>How far the centre moves, as a share of what it may; a random place of the curve counts.</summary>
    public AnimationCurve centerOffsetDistributionCurve;
}
