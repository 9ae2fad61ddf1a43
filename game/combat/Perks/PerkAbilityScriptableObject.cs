using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>A perk of a hero: its effects are permanent or triggered by events.</summary>
public sealed class PerkAbilityScriptableObject : AbstractAbilityScriptableObject
{
    [Stored]
    public GameplayEffectScriptableObject[] OnEquipEffects { get; private set; } = [];

    /// <summary>Prototypes: each character gets its own copies.</summary>
    [Stored]
    public IEffectTriggerContainer[] OnTriggerEffects { get; private set; } = [];

    public override AbilitySpec CreateSpec(AbilitySystemCharacter owner) => new PerkAbilitySpec(this, owner, 0, false);
}
