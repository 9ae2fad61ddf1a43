using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>A thrown gadget on one character.</summary>
public sealed class GadgetProjectileAbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
    : GadgetAbilitySpec(ability, owner, level, isActive);
