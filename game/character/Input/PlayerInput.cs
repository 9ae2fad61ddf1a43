namespace Borvane.Game.Character;

/// <summary>What the player at this machine wants of the own character.</summary>
public sealed class PlayerInput : Component, ICharacterInput
{
    private Vector2 movement;
    private Vector3 attackPosition;

    public CharacterActions CharacterActions { get; set; }

    public AimControl AimControl { get; private set; }

    public AimAbilityType AimAbilityType { get; private set; }

    public bool IsAiming => Has(CharacterActions.Aim);

    public bool IsCancellingAim => Has(CharacterActions.CancelAim);

    public bool EnableAimAssist => Has(CharacterActions.AimAssist);

    public bool IsAttacking => Has(CharacterActions.Attack);

    public bool IsReloading => Has(CharacterActions.Reload);

    public bool IsSwapping => Has(CharacterActions.IsSwapping);

    public int WeaponSlot { get; set; }

    public bool IsCastingSupportAbility => Has(CharacterActions.SupportAbility);

    public bool IsCastingHeroAbility => Has(CharacterActions.HeroAbility);

    public bool IsCastingGadgetAbility => Has(CharacterActions.GadgetAbility);

    public Vector3 AttackDirection { get; set; }

    public void ResetInput()
    {
    }

    public void ResetInputImmediate() => (CharacterActions, AimAbilityType) = (CharacterActions.None, AimAbilityType.None);

    public Vector2 GetMovementInput() => movement;

    public Vector2 GetAimInput(float minDistance, float maxDistance) => Vector2.Zero;

    public Vector3 GetAttackPosition() => attackPosition;

    /// <summary>Takes the place of the controls, as in a test.</summary>
    public void Set(Vector2 move, Vector3 target, CharacterActions actions) => (movement, attackPosition, CharacterActions) = (move, target, actions);

    private bool Has(CharacterActions action) => (CharacterActions & action) != 0;
}
