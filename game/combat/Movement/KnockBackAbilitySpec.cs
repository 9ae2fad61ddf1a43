using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>Moves a character in the direction of the kick that hit it. Hitting a wall does damage.</summary>
public sealed class KnockBackAbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
    : MovementAbilitySpec(ability, owner, level, isActive)
{
    private readonly KnockBackAbilityScriptableObject knockBack = (KnockBackAbilityScriptableObject)ability;
    private AbilitySystemCharacter? knockBackInstigator;
    private Vector3 knockBackDirection = Vector3.UnitZ;
    private bool hitEnvironment;

    protected override bool CheckEnvironmentCollision => true;

    protected override bool StopOnCollisionCharacter => false;

    protected override bool HasEnvironmentCollided => hitEnvironment;

    /// <summary>Sets the character that is credited with the damage, and the direction.</summary>
    public void InitializeKnockBack(AbilitySystemCharacter instigator, Vector3 direction)
    {
        knockBackInstigator = instigator;
        knockBackDirection = direction;
    }

    protected override Vector3 GetMoveDirection() => knockBackDirection;

    protected override void InitializeCollisionCheck() => hitEnvironment = false;

    protected override void OnHitEnvironment(Shape shape)
    {
        if (hitEnvironment)
            return;

        hitEnvironment = true;
        foreach (var effect in knockBack.OnHitEnvironmentGameplayEffects)
            Owner.ApplyGameplayEffectSpecToSelf(Owner.MakeOutgoingSpec(effect, 1).SetTarget(Owner).SetInstigator(knockBackInstigator));
    }
}
