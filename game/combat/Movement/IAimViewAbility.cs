namespace Borvane.Game.Combat;

/// <summary>The aim indicator of an ability.</summary>
public interface IAimViewAbility
{
    AimLineType AimLineType { get; }

    /// <summary>Metres.</summary>
    float AimDistance { get; }

    float AimSpread { get; }
}

/// <summary>The shape that is drawn while an ability is aimed.</summary>
public enum AimLineType
{
    Straight = 0,
    Cone = 1,
    Arc = 2,
    None = 3,
}
