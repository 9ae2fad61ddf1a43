using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>The knock-back of one character.</summary>
public sealed class KnockBackAbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
    : MovementAbilitySpec(ability, owner, level, isActive);
