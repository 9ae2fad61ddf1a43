using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>Something carried beside the weapon, with charges of its own.</summary>
public class GadgetAbilityScriptableObject : AbstractAbilityScriptableObject
{
    /// <summary>Applied once, when the gadget is taken into the match.</summary>
    [Stored]
    private GameplayEffectScriptableObject[] onEquipEffects = [];

    /// <summary>Applied while it is aimed.</summary>
    [Stored]
    private GameplayEffectScriptableObject[] onWindUpEffects = [];

    [Stored]
    private GameplayEffectScriptableObject[] onFireEffects = [];

    [Stored]
    private AssetObjectReference? gadgetVisualAsset;

    public GameplayEffectScriptableObject[] OnEquipEffects => onEquipEffects;

    public GameplayEffectScriptableObject[] OnWindUpEffects => onWindUpEffects;

    public GameplayEffectScriptableObject[] OnFireEffects => onFireEffects;

    public AssetObjectReference? GadgetVisualAsset => gadgetVisualAsset;

    public override AbilitySpec CreateSpec(AbilitySystemCharacter owner) => new GadgetAbilitySpec(this, owner, 0, false);
}
