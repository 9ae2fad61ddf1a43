using System.Diagnostics.CodeAnalysis;
using Borvane.Game.Bots;
using Borvane.Game.Combat;
using Borvane.Game.Core;

namespace Borvane.Game.Character;

/// <summary>Builds the record of a tick from the input of a player or a bot.</summary>
public sealed partial class CharacterControl
{
    private const CharacterActions Acting = CharacterActions.Attack | CharacterActions.Reload | CharacterActions.SupportAbility
        | CharacterActions.HeroAbility | CharacterActions.GadgetAbility;

    private (float Min, float Max) CastDistances =>
        playerEntity.GadgetManager.GadgetAbility.Value is GadgetProjectileAbilityScriptableObject gadget
            ? (gadget.MinCastDistance, gadget.MaxCastDistance)
            : default;

    private Vector2 Forward => Object.Forward.xz();

    /// <summary>Returns this tick's record. Without any input it is the default one, which isn't simulated.</summary>
    private InputData CheckInput()
    {
        if (!playerEntity.IsAlive.Value || life.Source is not { } source || playerEntity.HasVictory.Value)
            return default;

        var move = source.GetMovementInput();
        var actions = source.CharacterActions;
        if (move == Vector2.Zero && !LookAtMouse && (actions & Acting) == 0)
            return default;

        var aim = Vector2.Zero;
        var target = Vector3.Zero;
        if (source.AimControl == AimControl.Directional)
        {
            var towards = IsAimed(source) ? aim = AimByStick(source, move) : move != Vector2.Zero ? move : Forward;
            target = Position + new Vector3(towards.X, 0, towards.Y);
        }
        else if (LookAtMouse || source.IsAttacking)
        {
            target = source.GetAttackPosition();
        }

        source.AttackDirection = target - Position;
        var isStunned = playerEntity.IsStunned.Value;
        return new InputData
        {
            AimControl = source.AimControl,
            IsMovementControlDisabled = isStunned || playerEntity.IsMovementControlDisabled.Value,
            IsRotationControlDisabled = isStunned || playerEntity.IsRotationControlDisabled.Value,
            MoveHorizontal = move.X,
            MoveVertical = move.Y,
            AimHorizontal = aim.X,
            AimVertical = aim.Y,
            CharacterActions = actions,
            AttackPosition = target,
            Speed = MoveSpeed,
            CanFire = !playerEntity.IsSwitchingWeapon.Value && playerEntity.WeaponManager.CanFire(),
            Tick = Time!.ServerTick,
            WeaponSlot = source.WeaponSlot,
        };
    }

    private bool IsAimed(ICharacterInput source) =>
        source.IsCastingHeroAbility
        || life.WasCastingHeroAbility
        || source.IsCastingGadgetAbility
        || life.WasGadgetFiring
        || source.IsAiming
        || source.EnableAimAssist
        || playerEntity.IsThrowingGadget.Value
        || IsGadgetActive
        || source.IsAttacking
        || playerEntity.IsAttacking.Value
        || HeroSpec is { IsActive.Value: true }
        || playerEntity.WeaponManager.GetAbilitySpec()?.CheckCooldown().TimeRemaining > 0;

    private Vector2 AimByStick(ICharacterInput source, Vector2 move)
    {
        var (min, max) = source.IsCastingGadgetAbility || life.WasGadgetFiring ? CastDistances : default;
        Vector2 aim;
        if (source.EnableAimAssist && AimedSpec(source) is IAimAssistAbility { EnableAimAssist: true })
        {
            TryGetAimAssistDirection(out var direction);
            aim = direction.xz();
        }
        else
        {
            aim = source.GetAimInput(min, max);
        }

        if (aim != Vector2.Zero)
            return aim;

        return move != Vector2.Zero && source.AimAbilityType != AimAbilityType.None ? move : Forward;
    }

    private Abilities.AbilitySpec? AimedSpec(ICharacterInput source) => source switch
    {
        { IsAttacking: true } or { AimAbilityType: AimAbilityType.WeaponAbility } => playerEntity.WeaponManager.GetAbilitySpec(),
        { IsCastingHeroAbility: true } or { AimAbilityType: AimAbilityType.HeroAbility } => HeroSpec,
        { IsCastingGadgetAbility: true } or { AimAbilityType: AimAbilityType.GadgetAbility } => playerEntity.GadgetManager.GetGadgetAbilitySpec(),
        _ => null,
    };

    /// <summary>Finds the nearest living and visible enemy within <see cref="AimAssistMaxDistance"/>.</summary>
    public bool TryGetNearestEnemy([NotNullWhen(true)] out BotBehaviour? enemy)
    {
        enemy = null;
        var nearest = AimAssistMaxDistance * AimAssistMaxDistance;
        var all = ServiceLocator.Resolve<InstancesManager<BotBehaviour>>().Instances;
        for (var i = 0; i < all.Count; i++)
        {
            var other = all[i].PlayerEntity;
            if (other == playerEntity || !other.IsAlive.Value || !other.CharacterVisibility.IsVisible)
                continue;

            var distance = (other.Position - Position).xz().LengthSquared();
            if (distance < nearest)
            {
                enemy = all[i];
                nearest = distance;
            }
        }

        return enemy is not null;
    }

    public bool TryGetAimAssistDirection(out Vector3 direction)
    {
        direction = default;
        if (!TryGetNearestEnemy(out var enemy))
            return false;

        direction = (enemy.Position - Position).Flat().Unit();
        return true;
    }
}
