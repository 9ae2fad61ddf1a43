using Borvane.Client.Match.Weapons;
using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Client.Match.Effects;

/// <summary>Plays the effects and sounds of a character's hero moves, shots and throws in step with its animation.</summary>
public sealed class MoveEffects : Component
{
    private readonly CompositeDisposable moves = [];

    protected override void Enabled()
    {
        var player = Get<PlayerEntity>()!;
        player.CharacterAnimator.OnAnimationChangedVfxData.Listen(this, moves, move =>
        {
            var direction = move.Ability.AlwaysUseAimDirection ? player.Object.Forward : player.CharacterControl.MovementAbilityInputDirection;
            move.Effects.Spawn(move.State, player.Position, Rotations.Look(direction), 1)?.Get<IAdjustableVfx>()?.Initialize(move.Duration, player);
            move.Effects.PlaySfx(move.State, player.Position);
        });
        player.CharacterAnimator.OnAnimationChangedProjectileData.Listen(this, moves, hands =>
        {
            var place = player.CharacterAnimator.WeaponVisualRx.Value?.Get<WeaponVisual>()?.Muzzle.Position ?? player.AbilitySystemCharacter.AbilityPosition;
            var rotation = hands.State == FxState.Cast ? player.AbilitySystemCharacter.AbilityOrientation : Quaternion.Identity;
            hands.Data.VfxData?.Spawn(hands.State, place, rotation, 1);
            hands.Data.VfxData?.PlaySfx(hands.State, player.Position);
        });
    }

    protected override void Disabled() => moves.Clear();
}
