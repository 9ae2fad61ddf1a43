using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>The dash of one character.</summary>
public sealed class DashAbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
    : MovementAbilitySpec(ability, owner, level, isActive);
