using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>Rolls past whatever is in the way, as far as it lets him.</summary>
public sealed class DodgeRollAbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
    : MovementAbilitySpec(ability, owner, level, isActive);
