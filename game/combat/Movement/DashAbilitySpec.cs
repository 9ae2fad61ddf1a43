using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>Dashes. Every series that was danced to its end is a success.</summary>
public sealed class DashAbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
    : MovementAbilitySpec(ability, owner, level, isActive)
{
    protected override void OnAbilityExecutionCompleted() => CountSuccess();
}
