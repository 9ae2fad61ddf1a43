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
