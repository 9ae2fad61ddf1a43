using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>A movement ability on one character.</summary>
public class MovementAbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
    : AbilitySpec(ability, owner, level, isActive)
{
    private readonly MovementAbilityScriptableObject movementAbility = (MovementAbilityScriptableObject)ability;

    public override bool SupportsClientPrediction => true;

    /// <summary>Without aiming it goes where its user looks, not where its user walks.</summary>
    public bool AlwaysUseAimDirection => movementAbility.AlwaysUseAimDirection;

    /// <summary>While it runs its owner is not corrected.</summary>
    public virtual bool ShouldDisableReconciliationWhenActive => true;
}
