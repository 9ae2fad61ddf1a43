namespace Borvane.Client.Match.Hud;

public enum DamageIndicatorType
{
    /// <summary>Health that another character lost.</summary>
    NormalTarget = 0,

    /// <summary>Health that the player lost.</summary>
    NormalSelf = 1,

    Critical = 2,
    Armour = 3,
    Healing = 4,
}

/// <summary>A number that waits for its turn.</summary>
public readonly record struct IndicatorEventData(DamageIndicatorType IndicatorType, int Amount);
