using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Game.Bots;

/// <summary>
/// Knows when a hero's move is worth its while: a roll under fire, a dash away from it when little is left, a charge or a kick
/// at whom it reaches.
/// </summary>
internal sealed class BotMoves(PlayerEntity playerEntity, RandomSource random)
{
    /// <summary>The share of health and armour below which it would rather be elsewhere.</summary>
    private const float Weak = 0.45f;

    /// <summary>The share of a move's length within which somebody is hit for certain.</summary>
    private const float Reach = 0.7f;

    /// <summary>How straight it must look at whom it runs into, as a cosine.</summary>
    private const float Aim = 0.97f;

    private float strength;
    private float reactIn;

    private BotBehaviour Body => playerEntity.BotBehaviour;

    private bool IsWeak => strength < Weak * (playerEntity.MaxHealth.Value + playerEntity.MaxArmour.Value);

    /// <summary>Once a tick, while it sees an enemy.</summary>
    public void Consider(Vector3 enemy, float seconds)
    {
        if (Body.IsCastingHeroAbility)
        {
            Body.CharacterActions &= ~CharacterActions.HeroAbility;
            return;
        }

        var left = playerEntity.Health.Value + playerEntity.Armour.Value;
        var isHit = left < strength;
        strength = left;

        // A blow is felt a little later, and not every one is answered.
        if (reactIn <= 0 && isHit)
            reactIn = random.Range(0.15f, 0.6f);

        var isDue = reactIn > 0 && (reactIn -= seconds) <= 0;
        if (playerEntity.AbilityManager.GetAbilitySpec(AbilityType.HeroAbility)?.Value is MovementAbilitySpec { IsActive.Value: false } move
            && IsWorthIt(move, enemy - playerEntity.Position, isDue)
            && move.CheckCooldown().TimeRemaining <= 0)
            Body.CharacterActions |= CharacterActions.HeroAbility;
    }

    private bool IsWorthIt(MovementAbilitySpec move, Vector3 way, bool isDue)
    {
        if (move is HittingAbilitySpec)
            return way.Length() < move.AimDistance * Reach && Vector3.Dot(way.Unit(), playerEntity.Object.Forward) > Aim;

        var walk = Body.GetMovementInput();
        return isDue && walk != Vector2.Zero && (move is DodgeRollAbilitySpec || (IsWeak && Vector2.Dot(walk, way.xz()) < 0));
    }
}
