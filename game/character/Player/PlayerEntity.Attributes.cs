using Borvane.Game.Abilities;
using Borvane.Game.Core;

namespace Borvane.Game.Character;

/// <summary>The attributes of a character.</summary>
public sealed partial class PlayerEntity
{
    private readonly NetworkCall<AttributeWish> cmdDebugSetAttribute = new(CallKind.Server);

    public AttributeScriptableObject HealthAttribute => Settings.Health;

    public AttributeScriptableObject MaxHealthAttribute => Settings.MaxHealth;

    public AttributeScriptableObject ArmourAttribute => Settings.Armour;

    public AttributeScriptableObject MaxArmourAttribute => Settings.MaxArmour;

    public AttributeScriptableObject MovementSpeedAttribute => Settings.MovementSpeed;

    public AttributeScriptableObject AmmoAttribute => Settings.Ammo;

    public AttributeScriptableObject MaxAmmoAttribute => Settings.MaxAmmo;

    public AttributeScriptableObject GadgetChargeAttribute => Settings.GadgetCharge;

    public AttributeScriptableObject MaxGadgetChargeAttribute => Settings.MaxGadgetCharge;

    public AttributeScriptableObject CriticalChanceAttribute => Settings.CriticalChance;

    public AttributeScriptableObject CriticalMultiplierAttribute => Settings.CriticalMultiplier;

    public AttributeScriptableObject WeaponBonusMultiplierAttribute => Settings.WeaponBonusMultiplier;

    public AttributeScriptableObject WeaponBonusDistanceMultiplierAttribute => Settings.WeaponBonusDistanceMultiplier;

    public AttributeScriptableObject WeaponBonusDistanceTriggerAttribute => Settings.WeaponBonusDistanceTrigger;

    public AttributeScriptableObject AbilityBonusMultiplierAttribute => Settings.AbilityBonusMultiplier;

    public AttributeScriptableObject PerkCriticalChanceMultiplierAttribute => Settings.PerkCriticalChanceMultiplier;

    public AttributeScriptableObject HealthReturnFromWeaponDamageMultiplierAttribute => Settings.HealthReturnFromWeaponDamageMultiplier;

    public float GetAttributeValue(AttributeScriptableObject attribute) => AbilitySystemCharacter.CurrentOf(attribute);

    /// <summary>
    /// Sets the base value of an attribute. The server accepts this from a client only for <see cref="ServerDebugging"/>.
    /// </summary>
    public void SetAttributeValue(AttributeScriptableObject attribute, float value)
    {
        if (IsServer)
            AttributeComponent.SetAttributeBaseValue(attribute, value);
        else
            cmdDebugSetAttribute.Send(new(attribute, value));
    }
}

/// <summary>An owner's request to change one of its attributes.</summary>
public readonly record struct AttributeWish(AttributeScriptableObject Attribute, float Value);
