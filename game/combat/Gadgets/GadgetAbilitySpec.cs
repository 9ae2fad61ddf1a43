using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>A gadget on one character.</summary>
public class GadgetAbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
    : AbilitySpec(ability, owner, level, isActive)
{
    public override bool SupportsClientPrediction => true;
}
