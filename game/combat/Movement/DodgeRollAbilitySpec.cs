using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>The roll of one character.</summary>
public sealed class DodgeRollAbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
    : MovementAbilitySpec(ability, owner, level, isActive);
