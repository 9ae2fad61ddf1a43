using Borvane.Game.Abilities;
using Borvane.Game.Core;

namespace Borvane.Game.Character;

/// <summary>
/// Observable copies of the values that are shown of a character. They are updated in every frame, on the server only after changes.
/// </summary>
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
    private (ReactiveProperty<float> Mirror, AttributeScriptableObject Attribute)[] mirrors = [];
    private int seenVersion;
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

    public float MyHealth => health.Value;

    public float MyMaxHealth => maxHealth.Value;

    public float MyArmour => armour.Value;

    public float MyMaxArmour => maxArmour.Value;

    public float MyCurrentAmmo => currentAmmo.Value;

    public float MyMaxAmmo => maxAmmo.Value;

    public float MyAmmoPercentage => ammoPercentage.Value;

    public float HealthPercentage => MyHealth / MyMaxHealth;

    public float ArmourPercentage => MyArmour / MyMaxArmour;

    protected override void Created() => mirrors =
    [
        (health, HealthAttribute),
        (maxHealth, MaxHealthAttribute),
        (armour, ArmourAttribute),
        (maxArmour, MaxArmourAttribute),
        (maxAmmo, MaxAmmoAttribute),
        (currentAmmo, AmmoAttribute),
        (killCount, Settings.KillCount),
        (maxGadgetCharge, MaxGadgetChargeAttribute),
        (currentGadgetCharge, GadgetChargeAttribute),
    ];

    protected override void Update()
    {
        if (!IsValid)
            return;

        if (!IsServer || AttributeComponent.Version != seenVersion)
            CopyAttributes();

        teamIdRx.Value = teamId.Value;
        if (IsServer && WeaponManager.IsWeaponAbilityActive != wasWeaponActive)
        {
            wasWeaponActive = !wasWeaponActive;
            RefreshCharacterStates(ServerAbilitySystemCharacter.GrantedGameplayTags);
        }
    }

    private void CopyAttributes()
    {
        seenVersion = AttributeComponent.Version;
        var own = AbilitySystemCharacter;
        foreach (var (mirror, attribute) in mirrors)
            mirror.Value = own.CurrentOf(attribute);

        ammoPercentage.Value = MyMaxAmmo > 0 ? MyCurrentAmmo / MyMaxAmmo : 0;
    }

    private void ResetMirrors()
    {
        foreach (var (mirror, _) in mirrors)
            mirror.Value = 0;

        ammoPercentage.Value = 0;
        teamIdRx.Value = Constants.TEAM_ID_NONE;
        seenVersion = 0;
        wasWeaponActive = false;
    }
}
