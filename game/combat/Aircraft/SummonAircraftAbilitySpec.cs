using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>The aircraft call of one character.</summary>
public sealed class SummonAircraftAbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
    : AbilitySpec(ability, owner, level, isActive)
{
    public override bool SupportsClientPrediction => false;

    public override bool CanActivateAbility() =>
        Ability is SummonAircraftAbilityScriptableObject { NetworkPrefab: not null } && base.CanActivateAbility();
}
