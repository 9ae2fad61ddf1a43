using Borvane.Game.Abilities;
using Borvane.Game.Combat;

namespace Borvane.Game.Items;

/// <summary>One kind of thing to pick up.</summary>
public sealed class CollectibleData : AbstractNetworkedScriptableObject
{
    public Template? NetworkTemplate;

    /// <summary>Applied to whoever picks it up.</summary>
    public GameplayEffectScriptableObject? GameplayEffect;

    /// <summary>A weapon that lies there.</summary>
    public AbstractAbilityScriptableObject? Ability;

    /// <summary>Seconds to stand at it.</summary>
    public float Duration = 1;

    /// <summary>Metres.</summary>
    public float Radius = 0.5f;

    /// <summary>Also goes to somebody whose health or armour is full.</summary>
    public bool ShouldAllowCollectionWhenFull;

    public AssetObjectReference? OnCollectedVfx;
    public AssetObjectReference? OnTargetCollectedVfx;

    public bool IsWeaponCollectible => Ability is WeaponAbilityScriptableObject;

    public bool IsAbilityCollectible => Ability is not null;

    public bool ContainsAttribute(AttributeScriptableObject attribute)
    {
        foreach (var modifier in GameplayEffect?.GameplayEffect.Modifiers ?? [])
        {
            if (attribute.Equals(modifier.Attribute))
                return true;
        }

        return false;
    }
}
