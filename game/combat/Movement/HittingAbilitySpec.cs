using Borvane.Game.Abilities;
using Borvane.Game.Character;

namespace Borvane.Game.Combat;

/// <summary>A move that hits each character in its way once and ends at a wall.</summary>
public abstract class HittingAbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
    : MovementAbilitySpec(ability, owner, level, isActive)
{
    private readonly HashSet<PlayerEntity> hitCharacters = [];
    private bool hitEnvironment;

    protected override bool CheckEnvironmentCollision => true;

    protected override bool CheckCharacterCollision => true;

    protected override bool HasEnvironmentCollided => hitEnvironment;

    protected override void InitializeCollisionCheck()
    {
        hitEnvironment = false;
        hitCharacters.Clear();
    }

    protected override void OnHitEnvironment(Shape shape) => hitEnvironment = true;

    protected sealed override void OnHitCharacter(PlayerEntity target)
    {
        if (!hitCharacters.Add(target))
            return;

        CountSuccess();
        Hurt(target, isFoe: !PlayerEntity.IsFriendly(target) || PlayerEntity.IsBot() || PlayerEntity.IsNpc());
    }

    /// <summary>Called when the move hits a character for the first time.</summary>
    protected abstract void Hurt(PlayerEntity target, bool isFoe);

    protected void Apply(GameplayEffectScriptableObject[] effects, PlayerEntity target)
    {
        foreach (var effect in effects)
        {
            var character = target.AbilitySystemCharacter;
            character.ApplyGameplayEffectSpecToSelf(Owner.MakeOutgoingSpec(effect, 1).SetTarget(character));
        }
    }
}
