using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>Flies where somebody else's kick sends it. A wall on the way hurts.</summary>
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

    /// <summary>Whose deed it is, and where it goes.</summary>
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
