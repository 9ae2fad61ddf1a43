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

    /// <summary>Applied to characters that have been outside for <see cref="damageInterval"/>.</summary>
    public GameplayEffectScriptableObject damageEffect;

    /// <summary>The effect is applied each time a character has been outside for so many seconds.</summary>
    public float damageInterval;

    /// <summary>By how many per cent the radius shrinks.</summary>
    public float shrinkPercentageOfPreviousRadius;

    /// <summary>
    /// How far the centre moves, as a share of the longest way that it may. The curve is read at a random place.
    /// </summary>
    public AnimationCurve centerOffsetDistributionCurve;
}
