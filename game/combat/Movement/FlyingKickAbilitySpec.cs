using Borvane.Game.Abilities;
using Borvane.Game.Character;

namespace Borvane.Game.Combat;

/// <summary>Leaps until it hits a character or a wall, or its time is over. An enemy takes damage and is knocked back.</summary>
public sealed class FlyingKickAbilitySpec : HittingAbilitySpec
{
    private readonly FlyingKickAbilityScriptableObject kick;
    private bool hitCharacter;

    public FlyingKickAbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
        : base(ability, owner, level, isActive)
    {
        kick = (FlyingKickAbilityScriptableObject)ability;
        CharacterHitRadius = kick.CharacterHitRadius;
    }

    protected override bool HasCharacterCollided => hitCharacter;

    protected override void InitializeCollisionCheck()
    {
        base.InitializeCollisionCheck();
        hitCharacter = false;
    }

    protected override void Hurt(PlayerEntity target, bool isFoe)
    {
        hitCharacter = true;
        if (!isFoe)
            return;

        Apply(kick.OnDamageGameplayEffects, target);
        foreach (var ability in kick.OnDamageAppliedAbilities)
            PlayerEntity.AbilityManager.ApplyAbilityToTarget(PlayerEntity, target, ability);
    }
}
