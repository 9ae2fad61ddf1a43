using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>A movement ability on one character.</summary>
public class MovementAbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
    : AbilitySpec(ability, owner, level, isActive)
{
    public override bool SupportsClientPrediction => true;
}
