using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>A perk on one character.</summary>
public sealed class PerkAbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
    : AbilitySpec(ability, owner, level, isActive)
{
    public override bool SupportsClientPrediction => false;
}
