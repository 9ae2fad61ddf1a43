using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>Refills a weapon or a gadget; it takes as long as its cooldown.</summary>
public sealed class ReloadingAbilityScriptableObject : AbstractAbilityScriptableObject
{
    [Stored]
    private GameplayEffectScriptableObject? reloadedEffect;

    [Stored]
    private AttributeScriptableObject ammoAttribute = null!;

    [Stored]
    private AttributeScriptableObject ammoMaxAttribute = null!;

    public GameplayEffectScriptableObject? ReloadedEffect => reloadedEffect;

    public AttributeScriptableObject AmmoAttribute => ammoAttribute;

    public AttributeScriptableObject AmmoMaxAttribute => ammoMaxAttribute;

    public override AbilitySpec CreateSpec(AbilitySystemCharacter owner) => new ReloadingAbilitySpec(this, owner, owner.Level, false);
}
