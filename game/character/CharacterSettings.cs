using Borvane.Game.Abilities;
using Borvane.Game.Combat;
using Borvane.Game.Core;

namespace Borvane.Game.Character;

/// <summary>The settings of all characters that designers tune.</summary>
public sealed class CharacterSettings : DataAsset
{
    public AttributeScriptableObject Health = null!;
    public AttributeScriptableObject MaxHealth = null!;
    public AttributeScriptableObject Armour = null!;
    public AttributeScriptableObject MaxArmour = null!;
    public AttributeScriptableObject MovementSpeed = null!;
    public AttributeScriptableObject Luck = null!;
    public AttributeScriptableObject Ammo = null!;
    public AttributeScriptableObject MaxAmmo = null!;
    public AttributeScriptableObject KillCount = null!;
    public AttributeScriptableObject CriticalChance = null!;
    public AttributeScriptableObject CriticalMultiplier = null!;
    public AttributeScriptableObject GadgetCharge = null!;
    public AttributeScriptableObject MaxGadgetCharge = null!;
    public AttributeScriptableObject WeaponBonusMultiplier = null!;
    public AttributeScriptableObject WeaponBonusDistanceMultiplier = null!;
    public AttributeScriptableObject WeaponBonusDistanceTrigger = null!;
    public AttributeScriptableObject AbilityBonusMultiplier = null!;
    public AttributeScriptableObject PerkCriticalChanceMultiplier = null!;
    public AttributeScriptableObject HealthReturnFromWeaponDamageMultiplier = null!;

    /// <summary>Called after each recomputation of the attributes: clamps first, then triggers.</summary>
    public AbstractAttributeEventHandler[] AttributeEvents = [];

    public AttributeChangedEventTrigger HealthChanged = null!;
    public AttributeChangedEventTrigger MovementSpeedChanged = null!;
    public CharacterTagSetting TagSetting = null!;
    public DamageEvent DamageEvent = null!;
    public HealEvent HealEvent = null!;
    public KillEvent KillEvent = null!;

    public ReloadingAbilityScriptableObject ReloadAbility = null!;
    public ReloadingAbilityScriptableObject ReloadGadgetAbility = null!;
    public WeaponAbilityScriptableObject StartingWeapon = null!;
    public InventoryConfig InventoryConfig = null!;
    public GameplayEffectScriptableObject PickUpWeaponEffect = null!;
    public GameplayTag DisableWeaponSwapTag = null!;
    public GameplayTag? DisableFiringTag;

    public GameplayEffectScriptableObject SpawnInEffect = null!;
    public GameplayEffectScriptableObject DeadEffect = null!;
    public GameplayEffectScriptableObject SpawnOutEffect = null!;
    public AbstractAbilityScriptableObject? DropOnDeathAbility;

    /// <summary>The effects around a character that is stunned, and around one that regenerates health.</summary>
    public AssetObjectReference? StunVfx;

    /// <inheritdoc cref="StunVfx"/>
    public AssetObjectReference? RegenVfx;

    /// <summary>Seconds from death to disappearance.</summary>
    public float SpawnOutDelay = 3;

    /// <summary>Seconds for which being hit or attacking reveals a character in cover. Without an entry it doesn't.</summary>
    public SerializableDictionary<CharacterVisibilityState, float> ChangeToHiddenDuration = [];

    /// <summary>Seconds for which a character flashes when it is hit.</summary>
    public float HitFlash = 0.12f;

    /// <summary>Seconds from the end of the followed character to the view after the match.</summary>
    public float DelayedVisibilityChange = 1.5f;
}
