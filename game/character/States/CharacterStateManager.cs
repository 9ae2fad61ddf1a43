using Borvane.Game.Abilities;
using Borvane.Game.Combat;

namespace Borvane.Game.Character;

/// <summary>Converts the tags that a character's effects grant to states that can be observed one by one.</summary>
public sealed class CharacterStateManager(
    WeaponManager weaponManager,
    CharacterTagSetting setting,
    IReactiveProperty<CharacterStates> states,
    IReactiveProperty<bool> isMovementControlDisabled,
    IReactiveProperty<bool> isRotationControlDisabled)
{
    /// <summary>The hero abilities that move the whole character.</summary>
    public const CharacterStates HeroMoves =
        CharacterStates.DodgeRolling | CharacterStates.Charging | CharacterStates.Dashing | CharacterStates.FlyingKicking;

    private readonly ReactiveProperty<bool> isSpawningIn = new();
    private readonly ReactiveProperty<bool> isAlive = new(true);
    private readonly ReactiveProperty<bool> isSpawningOut = new();
    private readonly ReactiveProperty<bool> isPickingUpWeapon = new();
    private readonly ReactiveProperty<bool> isSwitchingWeapon = new();
    private readonly ReactiveProperty<bool> isReloading = new();
    private readonly ReactiveProperty<bool> isAttacking = new();
    private readonly ReactiveProperty<bool> isInvincible = new();
    private readonly ReactiveProperty<bool> isKnockedBack = new();
    private readonly ReactiveProperty<bool> isStunned = new();
    private readonly ReactiveProperty<bool> isBurning = new();
    private readonly ReactiveProperty<bool> isDodgeRolling = new();
    private readonly ReactiveProperty<bool> isWindingUpGadget = new();
    private readonly ReactiveProperty<bool> isThrowingGadget = new();
    private readonly ReactiveProperty<bool> isCharging = new();
    private readonly ReactiveProperty<bool> isDashing = new();
    private readonly ReactiveProperty<bool> isFlyingKicking = new();
    private readonly ReactiveProperty<bool> isMovementAbilityActive = new();

    public IReadOnlyReactiveProperty<bool> IsSpawningIn => isSpawningIn;

    public IReadOnlyReactiveProperty<bool> IsAlive => isAlive;

    public IReadOnlyReactiveProperty<bool> IsSpawningOut => isSpawningOut;

    public IReadOnlyReactiveProperty<bool> IsPickingUpWeapon => isPickingUpWeapon;

    public IReadOnlyReactiveProperty<bool> IsSwitchingWeapon => isSwitchingWeapon;

    public IReadOnlyReactiveProperty<bool> IsReloading => isReloading;

    public IReadOnlyReactiveProperty<bool> IsAttacking => isAttacking;

    public IReadOnlyReactiveProperty<bool> IsInvincible => isInvincible;

    public IReadOnlyReactiveProperty<bool> IsKnockedBack => isKnockedBack;

    public IReadOnlyReactiveProperty<bool> IsStunned => isStunned;

    public IReadOnlyReactiveProperty<bool> IsBurning => isBurning;

    public IReadOnlyReactiveProperty<bool> IsDodgeRolling => isDodgeRolling;

    public IReadOnlyReactiveProperty<bool> IsWindingUpGadget => isWindingUpGadget;

    public IReadOnlyReactiveProperty<bool> IsThrowingGadget => isThrowingGadget;

    public IReadOnlyReactiveProperty<bool> IsCharging => isCharging;

    public IReadOnlyReactiveProperty<bool> IsDashing => isDashing;

    public IReadOnlyReactiveProperty<bool> IsFlyingKicking => isFlyingKicking;

    public IReadOnlyReactiveProperty<bool> IsMovementAbilityActive => isMovementAbilityActive;

    public IReadOnlyReactiveProperty<bool> IsMovementControlDisabled => isMovementControlDisabled;

    public IReadOnlyReactiveProperty<bool> IsRotationControlDisabled => isRotationControlDisabled;

    /// <summary>Follows the set of states for as long as the group lives.</summary>
    public void Initialize(ICollection<IDisposable> group) => group.Add(states.Subscribe(UpdateCurrentStates));

    /// <summary>Emits whether the character is in any of the given states.</summary>
    public IObservable<bool> Watch(CharacterStates any) => states.Select(set => (set & any) != 0).DistinctUntilChanged();

    public void UpdateCurrentStates(CharacterStates set)
    {
        isSpawningIn.Value = Has(CharacterStates.SpawningIn);
        isAlive.Value = !Has(CharacterStates.Dead);
        isSpawningOut.Value = Has(CharacterStates.SpawningOut);
        isPickingUpWeapon.Value = Has(CharacterStates.PickingUpWeapon);
        isSwitchingWeapon.Value = Has(CharacterStates.SwitchingWeapon);
        isReloading.Value = Has(CharacterStates.Reloading);
        isAttacking.Value = Has(CharacterStates.Attacking);
        isInvincible.Value = Has(CharacterStates.Invincible);
        isKnockedBack.Value = Has(CharacterStates.KnockedBack);
        isStunned.Value = Has(CharacterStates.Stunned);
        isBurning.Value = Has(CharacterStates.Burning);
        isDodgeRolling.Value = Has(CharacterStates.DodgeRolling);
        isWindingUpGadget.Value = Has(CharacterStates.WindingUpGadget);
        isThrowingGadget.Value = Has(CharacterStates.ThrowGadget);
        isCharging.Value = Has(CharacterStates.Charging);
        isDashing.Value = Has(CharacterStates.Dashing);
        isFlyingKicking.Value = Has(CharacterStates.FlyingKicking);
        isMovementAbilityActive.Value = Has(HeroMoves);

        bool Has(CharacterStates state) => (set & state) != 0;
    }

    public void RefreshCharacterStates(ISet<GameplayTag> grantedTags)
    {
        var set = weaponManager.IsWeaponAbilityActive ? CharacterStates.Attacking : 0;
        var stopsMovement = false;
        var stopsRotation = false;
        foreach (var tag in grantedTags)
        {
            set |= setting.GetTagStates(tag);
            stopsMovement |= setting.IsDisableMovementControlTag(tag);
            stopsRotation |= setting.IsDisableRotationControlTag(tag);
        }

        states.Value = set;
        isMovementControlDisabled.Value = stopsMovement;
        isRotationControlDisabled.Value = stopsRotation;
    }
}
