using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>The flying kick of one character.</summary>
public sealed class FlyingKickAbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
    : MovementAbilitySpec(ability, owner, level, isActive);
