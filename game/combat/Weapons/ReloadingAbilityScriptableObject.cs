using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>Refills a weapon or a gadget; it takes as long as its cooldown.</summary>
public sealed class ReloadingAbilityScriptableObject : AbstractAbilityScriptableObject
{
    [Stored]
    public GameplayEffectScriptableObject? ReloadedEffect { get; private set; }

    [Stored]
    public AttributeScriptableObject AmmoAttribute { get; private set; } = null!;

    [Stored]
    public AttributeScriptableObject AmmoMaxAttribute { get; private set; } = null!;

    public override AbilitySpec CreateSpec(AbilitySystemCharacter owner) => new ReloadingAbilitySpec(this, owner, owner.Level, false);
}
