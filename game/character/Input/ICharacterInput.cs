namespace Borvane.Game.Character;

/// <summary>The input source of a character: the local player or a bot.</summary>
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

    /// <summary>World x and z of the movement. Its length is 1 or 0.</summary>
    Vector2 GetMovementInput();

    /// <summary>World x and z of the aim. Its length is between the two distances if the first one is smaller.</summary>
    Vector2 GetAimInput(float minDistance, float maxDistance);

    Vector3 GetAttackPosition();
}
