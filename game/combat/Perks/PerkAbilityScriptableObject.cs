using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>An advantage that a hero brings along: lasting, or set off by what happens.</summary>
public sealed class PerkAbilityScriptableObject : AbstractAbilityScriptableObject
{
    [Stored]
    public GameplayEffectScriptableObject[] OnEquipEffects { get; private set; } = [];

    /// <summary>Patterns: each character gets copies of its own.</summary>
    [Stored]
    public IEffectTriggerContainer[] OnTriggerEffects { get; private set; } = [];

    public override AbilitySpec CreateSpec(AbilitySystemCharacter owner) => new PerkAbilitySpec(this, owner, 0, false);
}
