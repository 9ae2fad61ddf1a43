using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>An advantage that a hero brings along: lasting, or set off by what happens.</summary>
public sealed class PerkAbilityScriptableObject : AbstractAbilityScriptableObject
{
    [Stored]
    private GameplayEffectScriptableObject[] onEquipEffects = [];

    [Stored]
    private IEffectTriggerContainer[] onTriggerEffects = [];

    public GameplayEffectScriptableObject[] OnEquipEffects => onEquipEffects;

    /// <summary>Patterns: each character gets copies of its own.</summary>
    public IEffectTriggerContainer[] OnTriggerEffects => onTriggerEffects;

    public override AbilitySpec CreateSpec(AbilitySystemCharacter owner) => new PerkAbilitySpec(this, owner, 0, false);
}
