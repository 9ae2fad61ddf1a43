using Borvane.Game.Abilities;
using Borvane.Game.Combat;

namespace Borvane.Game.Items;

/// <summary>A kind of pick-up.</summary>
public sealed class CollectibleData : AbstractNetworkedScriptableObject
{
    public Template? NetworkTemplate;

    /// <summary>Applied to the character that collects it.</summary>
    public GameplayEffectScriptableObject? GameplayEffect;

    /// <summary>The weapon that it contains, if any.</summary>
    public AbstractAbilityScriptableObject? Ability;

    /// <summary>Seconds that it takes to collect it.</summary>
    public float Duration = 1;

    /// <summary>Metres.</summary>
    public float Radius = 0.5f;

    /// <summary>Whether characters with full health or armour can collect it too.</summary>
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
