namespace Borvane.Game.Character;

/// <summary>The local player's input for its character.</summary>
public sealed partial class PlayerInput : Component, ICharacterInput
{
    /// <summary>The stick's dead zone for aiming.</summary>
    private const float DeadZone = 0.3f;

    private readonly ReactiveProperty<int> selectedSlotIndex = new();
    private PlayerEntity playerEntity = null!;
    private Vector2 rawAimInput;
    private (Vector2 Move, Vector3 Target) given;

    public CharacterActions CharacterActions { get; private set; }

    public AimControl AimControl { get; private set; }

    public AimAbilityType AimAbilityType { get; private set; }

    public Vector3 AttackDirection { get; set; }

    public IReadOnlyReactiveProperty<int> SelectedSlotIndex => selectedSlotIndex;

    public int WeaponSlot => selectedSlotIndex.Value;

    public bool IsAiming => Has(CharacterActions.Aim);

    public bool IsCancellingAim => Has(CharacterActions.CancelAim);

    public bool EnableAimAssist => Has(CharacterActions.AimAssist);

    public bool IsAttacking => Has(CharacterActions.Attack);

    public bool IsReloading => Has(CharacterActions.Reload);

    public bool IsSwapping => Has(CharacterActions.IsSwapping);

    public bool IsCastingSupportAbility => Has(CharacterActions.SupportAbility);

    public bool IsCastingHeroAbility => Has(CharacterActions.HeroAbility);

    public bool IsCastingGadgetAbility => Has(CharacterActions.GadgetAbility);

    public void ResetInput() => canResetInput = true;

    public void ResetInputImmediate()
    {
        CharacterActions = CharacterActions.None;
        AimAbilityType = AimAbilityType.None;
    }

    public Vector2 GetMovementInput() =>
        controls is null ? given.Move : ToWorld(new(controls[InputAction.Move_X], controls[InputAction.Move_Y])).xz();

    public Vector2 GetAimInput(float minDistance, float maxDistance)
    {
        var direction = ToWorld(rawAimInput).xz().Unit();
        if (minDistance >= maxDistance)
            return direction;

        var pushed = (MathF.Min(1, rawAimInput.Length()) - DeadZone) / (1 - DeadZone);
        return direction * (pushed * (maxDistance - minDistance) + minDistance);
    }

    /// <summary>
    /// With a mouse, returns the point under the pointer at the height of the muzzle, so that the shot passes through the
    /// pointer.
    /// </summary>
    public Vector3 GetAttackPosition()
    {
        if (controls is null)
            return given.Target;

        if (AimControl == AimControl.Directional || World.View.MainCamera is not { } camera)
            return Position + AttackDirection;

        var height = playerEntity.AbilitySystemCharacter.AbilityPosition.Y;
        var ray = camera.ScreenRay(World.Input.Pointer.Position);
        ray.Meets(new Plane(Vector3.UnitY, -height), out var distance);
        return ray.At(distance);
    }

    /// <summary>Replaces the controls. The values stay until they are set again.</summary>
    public void Set(Vector2 move, Vector3 target, CharacterActions actions)
    {
        LetGo();
        given = (move, target);
        CharacterActions = actions;
    }

    protected override void Created() => playerEntity = Get<PlayerEntity>()!;

    /// <summary>From right and up on the screen to a direction on the ground.</summary>
    private Vector3 ToWorld(Vector2 pushed)
    {
        var forward = (World.View.MainCamera?.Object.Forward ?? Vector3.UnitZ).Flat().Unit();
        return (Vector3.Cross(Vector3.UnitY, forward) * pushed.X + forward * pushed.Y).Unit();
    }

    private bool Has(CharacterActions action) => (CharacterActions & action) != 0;
}
