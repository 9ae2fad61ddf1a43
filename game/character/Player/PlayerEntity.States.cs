namespace Borvane.Game.Character;

/// <summary>The states that the character is in: predicted ones on its owner, the server's elsewhere.</summary>
public sealed partial class PlayerEntity
{
    private readonly ReactiveProperty<bool> isMovementAbilityActive = new();
    private CharacterStateManager? predictedStateManager;
    private CharacterStateManager? serverStateManager;

    /// <summary>Whether this process predicts the character.</summary>
    public bool IsPredicted => IsOwner && !IsServer;

    public CharacterStateManager CharacterStateManager => IsPredicted ? PredictedStateManager : ServerStateManager;

    public IReadOnlyReactiveProperty<bool> IsSpawningIn => CharacterStateManager.IsSpawningIn;

    public IReadOnlyReactiveProperty<bool> IsAlive => CharacterStateManager.IsAlive;

    public IReadOnlyReactiveProperty<bool> IsSpawningOut => CharacterStateManager.IsSpawningOut;

    public IReadOnlyReactiveProperty<bool> IsPickingUpWeapon => CharacterStateManager.IsPickingUpWeapon;

    public IReadOnlyReactiveProperty<bool> IsSwitchingWeapon => CharacterStateManager.IsSwitchingWeapon;

    public IReadOnlyReactiveProperty<bool> IsReloading => CharacterStateManager.IsReloading;

    public IReadOnlyReactiveProperty<bool> IsAttacking => CharacterStateManager.IsAttacking;

    public IReadOnlyReactiveProperty<bool> IsInvincible => CharacterStateManager.IsInvincible;

    public IReadOnlyReactiveProperty<bool> IsKnockedBack => CharacterStateManager.IsKnockedBack;

    public IReadOnlyReactiveProperty<bool> IsStunned => CharacterStateManager.IsStunned;

    public IReadOnlyReactiveProperty<bool> IsBurning => CharacterStateManager.IsBurning;

    public IReadOnlyReactiveProperty<bool> IsWindingUpGadget => CharacterStateManager.IsWindingUpGadget;

    public IReadOnlyReactiveProperty<bool> IsThrowingGadget => CharacterStateManager.IsThrowingGadget;

    public IReadOnlyReactiveProperty<bool> IsDodgeRolling => CharacterStateManager.IsDodgeRolling;

    public IReadOnlyReactiveProperty<bool> IsCharging => CharacterStateManager.IsCharging;

    public IReadOnlyReactiveProperty<bool> IsDashing => CharacterStateManager.IsDashing;

    public IReadOnlyReactiveProperty<bool> IsFlyingKicking => CharacterStateManager.IsFlyingKicking;

    public IReadOnlyReactiveProperty<bool> IsMovementControlDisabled => CharacterStateManager.IsMovementControlDisabled;

    public IReadOnlyReactiveProperty<bool> IsRotationControlDisabled => CharacterStateManager.IsRotationControlDisabled;

    /// <summary>Whether the character rolls, dashes, charges or kicks.</summary>
    public IReadOnlyReactiveProperty<bool> IsMovementAbilityActive => isMovementAbilityActive;

    // Created on first use, as other components may need them before this one is initialized.
    private CharacterStateManager PredictedStateManager => predictedStateManager ??= new(
        WeaponManager, Settings.TagSetting, new ReactiveProperty<CharacterStates>(), new ReactiveProperty<bool>(), new ReactiveProperty<bool>());

    private CharacterStateManager ServerStateManager => serverStateManager ??= new(
        WeaponManager, Settings.TagSetting, currentStates, isMovementControlDisabled, isRotationControlDisabled);
}
