using Borvane.Client.Flow.State;
using Borvane.Client.Match.Hud;
using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Aim;

/// <summary>
/// Shows the range and spread of the player's weapon, at the height of its muzzle, so that it is under the pointer. It follows
/// the pointer without delay and ends at walls, as shots do. With sticks and touch controls it is only shown while the player
/// aims. While a hero move is aimed it shows where that leads. It is red when the player can't fire.
/// </summary>
public sealed class AimLine : Component
{
    private const float Thinnest = 1.6f;
    private const float MoveWidth = 1;
    private const float FadesPerSecond = 8;

    /// <summary>Degrees of the spread that share one ray to find walls.</summary>
    private const float Slice = 2;

    private static readonly Color Valid = Color.Hex(0xFFF6D8);
    private static readonly Color Invalid = Color.Hex(0xFF6A5A);

    private readonly GroundMark mark = new() { InnerRadius = 0.9f, EdgeWidth = 0.03f, Fade = 0.3f, IsEnabled = false };
    private PlayerManager players = null!;
    private ActionMap<InputAction> controls = null!;
    private UIAssetFinder assetFinder = null!;
    private IReadOnlyReactiveProperty<ClientState> state = null!;
    private float opacity;

    protected override void Created() => Object.Add(mark);

    protected override void Started()
    {
        players = ServiceLocator.Resolve<PlayerManager>();
        controls = ServiceLocator.Resolve<ActionMap<InputAction>>();
        assetFinder = ServiceLocator.Resolve<UIAssetFinder>();
        state = ServiceLocator.Resolve<IClientStateMachine>().State;

        // After the cameras have moved, as the aim at the pointer depends on them.
        World.ViewUpdates.Listen(this, Show);
    }

    private void Show(float delta)
    {
        var player = players.PlayerEntity.Value;
        var weapon = IsAiming(player) ? player!.WeaponManager.GetAbilitySpec() as WeaponAbilitySpec : null;
        mark.IsEnabled = weapon is not null;
        if (weapon is null)
            return;

        Position = player!.GraphicalObject.Position with { Y = player.AbilitySystemCharacter.AbilityPosition.Y };
        if (!player.IsRotationControlDisabled.Value)
            Turn(player.PlayerInput);

        var move = FindAimedMove(player);
        var goal = player.IsReloading.Value && move is null ? assetFinder.AimLineOnReload
            : move is not null || player.PlayerInput.IsAttacking ? assetFinder.AimLineOnFire
            : assetFinder.AimLineOnHoldFire;
        opacity += (goal - opacity) * (1 - MathF.Exp(-FadesPerSecond * delta));
        var isReady = move?.CanActivateAbility() ?? (FiresOn(weapon.WeaponAbility, player.PlayerInput.AimControl) || weapon.CanActivateAbility());
        var color = isReady ? Valid : Invalid;
        mark.Fill = color.WithOpacity(MathF.Min(1, opacity * 2));
        mark.Edge = color.WithOpacity(MathF.Min(1, opacity * 2.6f));
        (mark.Radius, mark.Angle) = move is null
            ? (weapon.ProjectileData.Range + 0.5f, MathF.Max(weapon.FiringSpread * 2, Thinnest))
            : (move.AimDistance, MathF.Max(move.AimSpread * 2, float.RadiansToDegrees(MoveWidth / MathF.Max(move.AimDistance, MoveWidth))));
        EndAtWalls();
    }

    /// <summary>Whether the line is shown. Not while a grenade is aimed, as <see cref="ThrowAim"/> shows that.</summary>
    private bool IsAiming(PlayerEntity? player) =>
        state.Value == ClientState.InGame
        && player is { IsAlive.Value: true, GadgetManager: { IsGadgetAbilityWindingUp: false, IsGadgetAbilityActive: false }, PlayerInput: var input }
        && (input.AimControl == AimControl.TargetSelect || input.IsAiming || (input.EnableAimAssist && !input.IsCancellingAim));

    /// <summary>Whether the weapon fires on while its control is held. Its line is never red.</summary>
    private static bool FiresOn(WeaponAbilityScriptableObject weapon, AimControl control) => control == AimControl.Directional
        ? weapon.JoystickControlActivationType == ActivationType.OnButtonHold
        : weapon.FiringType == FiringType.FullAutomatic;

    private void EndAtWalls()
    {
        var slices = (int)MathF.Ceiling(mark.Angle / Slice);
        mark.Reaches.Clear();
        for (var i = 0; i < slices; i++)
        {
            var turn = Rotations.FromEuler(new(0, mark.Angle * ((i + 0.5f) / slices - 0.5f), 0));
            var way = Vector3.Transform(Object.Forward, turn);
            mark.Reaches.Add(World.Shapes.Raycast(Position, way, mark.Radius, Layer.Mask.Environment, out var hit) ? hit.Distance : mark.Radius);
        }
    }

    private MovementAbilitySpec? FindAimedMove(PlayerEntity player) =>
        player.PlayerInput.AimControl == AimControl.Directional && controls.Buttons.IsHeld(InputAction.Hero_Ability)
            ? player.AbilityManager.GetAbilitySpec(AbilityType.HeroAbility)?.Value as MovementAbilitySpec
            : null;

    private void Turn(PlayerInput input)
    {
        var direction = input.AimControl == AimControl.Directional ? input.AttackDirection : input.GetAttackPosition() - Position;
        if (direction with { Y = 0 } is var ahead && ahead.Unit() != Vector3.Zero)
            Object.Forward = ahead;
    }
}
