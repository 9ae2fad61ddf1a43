using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>A roll. It isn't stopped by obstacles but slides along them.</summary>
public sealed class DodgeRollAbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
    : MovementAbilitySpec(ability, owner, level, isActive);
