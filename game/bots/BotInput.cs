using System.Diagnostics.CodeAnalysis;
using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Game.Bots;

public enum BotAbilityType : byte
{
    None = 0,
    Weapon = 1,
}

/// <summary>The input of a character or an aircraft that no human plays, in the same form as a human's input.</summary>
public abstract class BotInput : NetworkComponent, ICharacterInput
{
    private Vector3 attackPosition;
    private Vector2 movementInput;
    private bool canResetInput;

    /// <summary>Metres within which it looks for other characters and for pick-ups.</summary>
    public float ItemFilteringMaxDistance { get; init; } = 20;

    public abstract NavigationAgent MovementAgent { get; }

    /// <summary>Metres a second.</summary>
    public abstract float MoveSpeed { get; }

    public float DefaultStoppingDistance => MovementAgent.StoppingDistance;

    public bool IsHumanPlayer => HasOwner;

    /// <summary>Whether it can't act because it is stunned.</summary>
    public virtual bool IsActionDisabled => false;

    /// <summary>How high above the ground it fires.</summary>
    public float AbilityHeight => Carrier.AbilitySystemCharacter.AbilityPosition.Y;

    /// <summary>The share of the weapon's cooldown that remains.</summary>
    public float WeaponCooldown => Weapons.WeaponAbilitySpec is { } weapon ? GetCooldown(weapon) : 0;

    public CharacterActions CharacterActions { get; set; }

    public AimControl AimControl => AimControl.TargetSelect;

    public AimAbilityType AimAbilityType => AimAbilityType.None;

    public bool IsAiming => Has(CharacterActions.Aim);

    public bool IsCancellingAim => false;

    public bool EnableAimAssist => false;

    public bool IsAttacking => Has(CharacterActions.Attack);

    public bool IsReloading => Has(CharacterActions.Reload);

    public bool IsSwapping => Has(CharacterActions.IsSwapping);

    public int WeaponSlot => 0;

    public bool IsCastingSupportAbility => Has(CharacterActions.SupportAbility);

    public bool IsCastingHeroAbility => Has(CharacterActions.HeroAbility);

    public bool IsCastingGadgetAbility => Has(CharacterActions.GadgetAbility);

    public Vector3 AttackDirection { get; set; }

    private IWeaponUserEntity Carrier => field ??= Get<IWeaponUserEntity>()!;

    private WeaponManager Weapons => field ??= Get<WeaponManager>()!;

    public static float GetCooldown(AbilitySpec ability)
    {
        var time = ability.CheckCooldown();
        return time.TotalDuration == 0 ? 0 : time.TimeRemaining / time.TotalDuration;
    }

    /// <summary>
    /// Finds the nearest enemy. There are no teams: every character that is alive and not in cover is an enemy.
    /// </summary>
    public abstract bool TryGetNearestEnemy([NotNullWhen(true)] out BotBehaviour? enemy);

    public void CastAtPlayer(BotBehaviour target, float firingAngleSpread, BotAbilityType type) =>
        CastAtPosition(target.Position, firingAngleSpread, type);

    /// <summary>Aims at a point with a random error of up to half the given angle to either side.</summary>
    public void CastAtPosition(Vector3 firePosition, float firingAngleSpread, BotAbilityType type)
    {
        var angle = World.Random.Range(-firingAngleSpread / 2, firingAngleSpread / 2);
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(angle));
        CastAtPosition(Position + Vector3.Transform(firePosition - Position, turn), type);
    }

    public void CastForward(BotAbilityType type, float range) => CastAtPosition(Position + Object.Forward * range, type);

    /// <summary>Aims at a point. With a weapon, it also fires until <see cref="StopCast"/> is called.</summary>
    public void CastAtPosition(Vector3 firePosition, BotAbilityType type)
    {
        if (IsActionDisabled)
            return;

        Rotation = Rotations.Look((firePosition - Position).Flat());
        attackPosition = firePosition;
        CharacterActions |= type == BotAbilityType.Weapon ? CharacterActions.Attack | CharacterActions.Aim : CharacterActions.Aim;
    }

    /// <summary>Stops firing, and looks ahead again.</summary>
    public void StopCast() => CharacterActions &= ~(CharacterActions.Attack | CharacterActions.Aim);

    public void Reload() => CharacterActions |= CharacterActions.Reload;

    public void StopReload() => CharacterActions &= ~CharacterActions.Reload;

    public void Move(Vector2 movement) => movementInput = movement;

    public void ResetInput() => canResetInput = true;

    public void ResetInputImmediate() => CharacterActions = CharacterActions.None;

    public Vector2 GetMovementInput() => movementInput;

    public Vector2 GetAimInput(float minDistance, float maxDistance) => Vector2.Zero;

    /// <summary>Returns the point that it aims at. If it doesn't aim, that is a point just ahead in its direction of movement.</summary>
    public Vector3 GetAttackPosition() => IsAiming && !IsActionDisabled
        ? attackPosition
        : new(Position.X + movementInput.X, AbilityHeight, Position.Z + movementInput.Y);

    protected override void Update()
    {
        if (canResetInput || IsActionDisabled)
        {
            canResetInput = false;
            CharacterActions = CharacterActions.None;
        }
    }

    /// <summary>Clears movement and aim, because the pool reuses the character or aircraft.</summary>
    protected void ForgetInput()
    {
        canResetInput = false;
        movementInput = default;
        attackPosition = default;
    }

    private bool Has(CharacterActions action) => (CharacterActions & action) != 0;
}
