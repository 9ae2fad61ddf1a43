using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>An entity that carries a weapon: a player or an aircraft.</summary>
public interface IWeaponUserEntity
{
    /// <summary>The ability system that applies on this peer: the owner's predicted one or the server's.</summary>
    AbilitySystemCharacter AbilitySystemCharacter { get; }

    IReadOnlyReactiveProperty<float> CurrentAmmo { get; }

    IReadOnlyReactiveProperty<bool> IsReloading { get; }

    IReadOnlyReactiveProperty<bool> IsDodgeRolling { get; }

    IReadOnlyReactiveProperty<bool> IsMovementAbilityActive { get; }

    IReadOnlyReactiveProperty<int> TeamId { get; }

    bool IsHumanPlayer { get; }

    bool IsUsingAimAssist { get; }
}
