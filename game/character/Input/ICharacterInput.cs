namespace Borvane.Game.Character;

/// <summary>Who drives a character: the local player, or a bot's brain.</summary>
public interface ICharacterInput
{
    CharacterActions CharacterActions { get; }

    AimControl AimControl { get; }

    AimAbilityType AimAbilityType { get; }

    bool IsAiming { get; }

    bool IsCancellingAim { get; }

    bool EnableAimAssist { get; }

    bool IsAttacking { get; }

    bool IsReloading { get; }

    bool IsSwapping { get; }

    /// <summary>The selected slot, from 1.</summary>
    int WeaponSlot { get; }

    bool IsCastingSupportAbility { get; }

    bool IsCastingHeroAbility { get; }

    bool IsCastingGadgetAbility { get; }

    /// <summary>From the character to where it aims; the aim line is drawn from it.</summary>
    Vector3 AttackDirection { get; set; }

    /// <summary>Clears the actions before the controls are read again.</summary>
    void ResetInput();

    void ResetInputImmediate();

    /// <summary>World x and z of the movement: of length one, or none.</summary>
    Vector2 GetMovementInput();

    /// <summary>World x and z of the aim; scaled between two distances when the first is smaller.</summary>
    Vector2 GetAimInput(float minDistance, float maxDistance);

    Vector3 GetAttackPosition();
}
