using Borvane.Game.Abilities;
using WQZ.Audio;

namespace Borvane.Game.Combat;

public enum WeaponRarity
{
    Normal = 1,
    Powerful = 3,
    Zarvik = 4,
}

public enum FiringType
{
    /// <summary>One volley for each pull.</summary>
    SemiAutomatic = 0,

    FullAutomatic = 1,
}

public enum WeaponEquipCategory
{
    OneHanded = 0,
    TwoHanded = 1,
}

/// <summary>A weapon: what it fires, how fast, and what carrying it does.</summary>
public sealed class WeaponAbilityScriptableObject : AbstractAbilityScriptableObject
{
    [Stored]
    private WeaponRarity weaponRarity;

    [Stored]
    private FiringType firingType;

    /// <summary>Shots a second of a full-automatic weapon.</summary>
    [Stored]
    private float fireRate;

    /// <summary>The weapon can't be fired while an effect runs that grants one of its tags.</summary>
    [Stored]
    private GameplayEffectScriptableObject? weaponSwapDelay;

    /// <summary>Seconds from the pull to the first volley.</summary>
    [Stored]
    private float weaponWindUpDelay;

    [Stored]
    private AttributeScriptableObject noiseLevelAttribute = null!;

    [Stored]
    private AttributeScriptableObject noiseRangeAttribute = null!;

    [Stored]
    private ProjectileData projectileData = null!;

    [Stored]
    private FiringPattern firingPattern = null!;

    [Stored]
    private AssetObjectReference? weaponVisualAsset;

    [Stored]
    private WeaponEquipCategory weaponEquipCategory;

    [Stored]
    private GameplayEffectScriptableObject[] onEquipEffects = [];

    [Stored]
    private GameplayEffectScriptableObject[] onFireEffects = [];

    [Stored]
    private GameplayEffectScriptableObject[] onReloadEffects = [];

    /// <summary>One of them is heard with each volley.</summary>
    [Stored]
    private List<PositionalAudioClipContext> onFiredSfxList = [];

    [Stored]
    private AudioPlayerScriptableObject? onReloadSfx;

    [Stored]
    private AudioPlayerScriptableObject? onOutOfAmmoSfx;

    [Stored]
    private NoiseProfile noiseProfile = null!;

    [Stored]
    private NoiseEvent noiseEvent = null!;

    [Stored]
    private bool enableAimAssist = true;

    /// <summary>Degrees that aim assist adds to the spread.</summary>
    [Stored]
    private float aimAssistSpread = 5;

    public WeaponRarity WeaponRarity => weaponRarity;

    public FiringType FiringType => firingType;

    public float FireRate => fireRate;

    public GameplayEffectScriptableObject? WeaponSwapDelay => weaponSwapDelay;

    public float WeaponWindUpDelay => weaponWindUpDelay;

    /// <summary>Lengthens the noise of a shot.</summary>
    public AttributeScriptableObject NoiseLevelAttribute => noiseLevelAttribute;

    /// <summary>Carries the noise of a shot farther.</summary>
    public AttributeScriptableObject NoiseRangeAttribute => noiseRangeAttribute;

    public ProjectileData ProjectileData => projectileData;

    public FiringPattern FiringPattern => firingPattern;

    public AssetObjectReference? WeaponVisualAsset => weaponVisualAsset;

    public WeaponEquipCategory WeaponEquipCategory => weaponEquipCategory;

    public GameplayEffectScriptableObject[] OnEquipEffects => onEquipEffects;

    public GameplayEffectScriptableObject[] OnFireEffects => onFireEffects;

    public GameplayEffectScriptableObject[] OnReloadEffects => onReloadEffects;

    public List<PositionalAudioClipContext> OnFiredSfxList => onFiredSfxList;

    public AudioPlayerScriptableObject? OnReloadSfx => onReloadSfx;

    public AudioPlayerScriptableObject? OnOutOfAmmoSfx => onOutOfAmmoSfx;

    public NoiseProfile NoiseProfile => noiseProfile;

    public NoiseEvent NoiseEvent => noiseEvent;

    public bool EnableAimAssist => enableAimAssist;

    public float AimAssistSpread => aimAssistSpread;

    public override AbilitySpec CreateSpec(AbilitySystemCharacter owner) => new WeaponAbilitySpec(this, owner, owner.Level, false);
}
