using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>A gadget: carried beside the weapon, with its own charges.</summary>
public class GadgetAbilityScriptableObject : AbstractAbilityScriptableObject
{
    /// <summary>Applied once, when the gadget is taken into the match.</summary>
    [Stored]
    public GameplayEffectScriptableObject[] OnEquipEffects { get; private set; } = [];

    /// <summary>Applied while it is aimed.</summary>
    [Stored]
    public GameplayEffectScriptableObject[] OnWindUpEffects { get; private set; } = [];

    [Stored]
    public GameplayEffectScriptableObject[] OnFireEffects { get; private set; } = [];

    [Stored]
    public AssetObjectReference? GadgetVisualAsset { get; private set; }

    public override AbilitySpec CreateSpec(AbilitySystemCharacter owner) => new GadgetAbilitySpec(this, owner, 0, false);
}
