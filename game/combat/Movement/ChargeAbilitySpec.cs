using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>The charge of one character.</summary>
public sealed class ChargeAbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
    : MovementAbilitySpec(ability, owner, level, isActive);
