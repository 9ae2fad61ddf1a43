namespace Borvane.Game.Combat;

/// <summary>What is drawn while an ability is aimed.</summary>
public interface IAimViewAbility
{
    AimLineType AimLineType { get; }

    /// <summary>Metres.</summary>
    float AimDistance { get; }

    float AimSpread { get; }
}

/// <summary>What the player sees while aiming an ability.</summary>
public enum AimLineType
{
    Straight = 0,
    Cone = 1,
    Arc = 2,
    None = 3,
}
