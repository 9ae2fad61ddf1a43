using Borvane.Game.Core;

namespace Borvane.Game.Character;

/// <summary>The character's attributes as values that can be watched, read anew in every frame.</summary>
public sealed partial class PlayerEntity
{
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

    public float HealthPercentage => health.Value / maxHealth.Value;

    public float ArmourPercentage => armour.Value / maxArmour.Value;

    protected override void Update()
    {
        if (!IsValid)
            return;

        health.Value = GetAttributeValue(Settings.Health);
        maxHealth.Value = GetAttributeValue(Settings.MaxHealth);
        armour.Value = GetAttributeValue(Settings.Armour);
        maxArmour.Value = GetAttributeValue(Settings.MaxArmour);
        maxAmmo.Value = GetAttributeValue(Settings.MaxAmmo);
        currentAmmo.Value = GetAttributeValue(Settings.Ammo);
        ammoPercentage.Value = maxAmmo.Value > 0 ? currentAmmo.Value / maxAmmo.Value : 0;
        killCount.Value = GetAttributeValue(Settings.KillCount);
        maxGadgetCharge.Value = GetAttributeValue(Settings.MaxGadgetCharge);
        currentGadgetCharge.Value = GetAttributeValue(Settings.GadgetCharge);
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
