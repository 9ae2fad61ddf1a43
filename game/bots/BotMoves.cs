using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Game.Bots;

/// <summary>
/// Decides when a bot uses the move that is its hero ability: a roll when it is hit, a dash away from the enemy when it is weak,
/// a charge or a kick when the enemy is within reach.
/// </summary>
internal sealed class BotMoves(PlayerEntity playerEntity, RandomSource random)
{
    /// <summary>Below this share of its full health and armour a bot is weak.</summary>
    private const float Weak = 0.45f;

    /// <summary>The share of a move's length within which it is sure to hit.</summary>
    private const float Reach = 0.7f;

    /// <summary>A charge or a kick needs the cosine of the angle between the bot's view and the enemy to be above this.</summary>
    private const float Aim = 0.97f;

    private float strength;
    private float reactIn;

    private BotBehaviour Body => playerEntity.BotBehaviour;

    private bool IsWeak => strength < Weak * (playerEntity.MaxHealth.Value + playerEntity.MaxArmour.Value);

    /// <summary>Called once a tick while the bot sees an enemy.</summary>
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

        // The bot reacts to a hit a little later, and not to every hit.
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
