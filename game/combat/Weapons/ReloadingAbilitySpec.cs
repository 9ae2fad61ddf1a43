using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>Reloading, on one character.</summary>
public sealed class ReloadingAbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
    : AbilitySpec(ability, owner, level, isActive)
{
    public override bool SupportsClientPrediction => true;
}
