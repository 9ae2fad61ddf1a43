using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>Several dashes in a row. The ability counts as used with success when its last dash has ended.</summary>
public sealed class DashAbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
    : MovementAbilitySpec(ability, owner, level, isActive)
{
    protected override void OnAbilityExecutionCompleted() => CountSuccess();
}
