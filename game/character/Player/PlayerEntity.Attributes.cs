using Borvane.Game.Abilities;
using Borvane.Game.Core;

namespace Borvane.Game.Character;

/// <summary>What a character is reckoned by, and the most wanted of it as values to be watched, read anew in every frame.</summary>
public sealed partial class PlayerEntity
{
    private readonly NetworkCall<AttributeWish> cmdDebugSetAttribute = new(CallKind.Server);
    private readonly ReactiveProperty<int> teamIdRx = new(Constants.TEAM_ID_NONE);
    private readonly ReactiveProperty<float> health = new();
    private readonly ReactiveProperty<float> maxHealth = new();
    private readonly ReactiveProperty<float> armour = new();
    private readonly ReactiveProperty<float> maxArmour = new();
    private readonly ReactiveProperty<float> killCount = new();
    private readonly ReactiveProperty<float> currentAmmo = new();
    private readonly ReactiveProperty<float> maxAmmo = new();
    private readonly ReactiveProperty<float> ammoPercentage = new();
    private readonly ReactiveProperty<float> currentGadgetCharge = new();
    private readonly ReactiveProperty<float> maxGadgetCharge = new();
    private readonly ReactiveProperty<bool> isMovementAbilityActive = new();
    private bool wasWeaponActive;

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

    public IReadOnlyReactiveProperty<int> TeamId => teamIdRx;

    public IReadOnlyReactiveProperty<float> Health => health;

    public IReadOnlyReactiveProperty<float> MaxHealth => maxHealth;

    public IReadOnlyReactiveProperty<float> Armour => armour;

    public IReadOnlyReactiveProperty<float> MaxArmour => maxArmour;

    public IReadOnlyReactiveProperty<float> KillCount => killCount;

    public IReadOnlyReactiveProperty<float> CurrentAmmo => currentAmmo;

    public IReadOnlyReactiveProperty<float> MaxAmmo => maxAmmo;

    public IReadOnlyReactiveProperty<float> AmmoPercentage => ammoPercentage;

    public IReadOnlyReactiveProperty<float> CurrentGadgetCharge => currentGadgetCharge;

    public IReadOnlyReactiveProperty<float> MaxCurrentGadgetCharge => maxGadgetCharge;

    /// <summary>Rolls, dashes, charges or kicks.</summary>
    public IReadOnlyReactiveProperty<bool> IsMovementAbilityActive => isMovementAbilityActive;

    public float MyHealth => health.Value;

    public float MyMaxHealth => maxHealth.Value;

    public float MyArmour => armour.Value;

    public float MyMaxArmour => maxArmour.Value;

    public float MyCurrentAmmo => currentAmmo.Value;

    public float MyMaxAmmo => maxAmmo.Value;

    public float MyAmmoPercentage => ammoPercentage.Value;

    public float HealthPercentage => MyHealth / MyMaxHealth;

    public float ArmourPercentage => MyArmour / MyMaxArmour;

    public float GetAttributeValue(AttributeScriptableObject attribute) => AbilitySystemCharacter.CurrentOf(attribute);

    /// <summary>Sets what an attribute is before its modifiers. For a client only a server does it that is there to try things out.</summary>
    public void SetAttributeValue(AttributeScriptableObject attribute, float value)
    {
        if (IsServer)
            AttributeComponent.SetAttributeBaseValue(attribute, value);
        else
            cmdDebugSetAttribute.Send(new(attribute, value));
    }

    protected override void Update()
    {
        if (!IsValid)
            return;

        health.Value = GetAttributeValue(HealthAttribute);
        maxHealth.Value = GetAttributeValue(MaxHealthAttribute);
        armour.Value = GetAttributeValue(ArmourAttribute);
        maxArmour.Value = GetAttributeValue(MaxArmourAttribute);
        maxAmmo.Value = GetAttributeValue(MaxAmmoAttribute);
        currentAmmo.Value = GetAttributeValue(AmmoAttribute);
        ammoPercentage.Value = maxAmmo.Value > 0 ? currentAmmo.Value / maxAmmo.Value : 0;
        killCount.Value = GetAttributeValue(Settings.KillCount);
        maxGadgetCharge.Value = GetAttributeValue(MaxGadgetChargeAttribute);
        currentGadgetCharge.Value = GetAttributeValue(GadgetChargeAttribute);
        teamIdRx.Value = teamId.Value;
        if (currentGadgetCharge.Value <= 0 && maxGadgetCharge.Value > 0)
            GadgetManager.Reload(IsServer);

        if (IsServer && WeaponManager.IsWeaponAbilityActive != wasWeaponActive)
        {
            wasWeaponActive = !wasWeaponActive;
            RefreshCharacterStates(ServerAbilitySystemCharacter.GrantedGameplayTags);
        }
    }

    private void ResetMirrors()
    {
        teamIdRx.Value = Constants.TEAM_ID_NONE;
        foreach (var mirror in (ReadOnlySpan<ReactiveProperty<float>>)[
            health, maxHealth, armour, maxArmour, killCount, currentAmmo, maxAmmo, ammoPercentage, currentGadgetCharge, maxGadgetCharge])
            mirror.Value = 0;

        isMovementAbilityActive.Value = false;
        wasWeaponActive = false;
    }
}

/// <summary>What an owner would like one of its attributes to be.</summary>
public readonly record struct AttributeWish(AttributeScriptableObject Attribute, float Value);
