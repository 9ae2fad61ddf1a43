using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>Whoever carries a weapon: a player, or an aircraft.</summary>
public interface IWeaponUserEntity
{
    /// <summary>The one that applies here: the owner's prediction, or the server's.</summary>
    AbilitySystemCharacter AbilitySystemCharacter { get; }

    IReadOnlyReactiveProperty<float> CurrentAmmo { get; }

    IReadOnlyReactiveProperty<bool> IsReloading { get; }

    IReadOnlyReactiveProperty<bool> IsDodgeRolling { get; }

    IReadOnlyReactiveProperty<bool> IsMovementAbilityActive { get; }

    IReadOnlyReactiveProperty<int> TeamId { get; }

    bool IsHumanPlayer { get; }

    bool IsUsingAimAssist { get; }
}

/// <summary>An ability that fires projectiles.</summary>
public interface IWeaponAbilitySpec
{
    ProjectileData ProjectileData { get; }

    AbstractAbilityScriptableObject WeaponAbility { get; }
}

/// <summary>An ability that may be aimed for the player.</summary>
public interface IAimAssistAbility
{
    bool EnableAimAssist { get; }

    float AimAssistSpread { get; }
}

/// <summary>How long a weapon that was just taken up can't be fired.</summary>
public readonly record struct WeaponSwapDelayTime(float TimeRemaining, float TotalDuration);
