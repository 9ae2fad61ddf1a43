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
    /// <summary>One volley for each pull of the trigger.</summary>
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
    public WeaponRarity WeaponRarity { get; private set; }

    [Stored]
    public FiringType FiringType { get; private set; }

    /// <summary>Shots a second of a full-automatic weapon.</summary>
    [Stored]
    public float FireRate { get; private set; }

    /// <summary>The weapon can't be fired while an effect runs that grants one of its tags.</summary>
    [Stored]
    public GameplayEffectScriptableObject? WeaponSwapDelay { get; private set; }

    /// <summary>Seconds from pulling the trigger to the first volley.</summary>
    [Stored]
    public float WeaponWindUpDelay { get; private set; }

    /// <summary>Lengthens the noise of a shot.</summary>
    [Stored]
    public AttributeScriptableObject NoiseLevelAttribute { get; private set; } = null!;

    /// <summary>Carries the noise of a shot farther.</summary>
    [Stored]
    public AttributeScriptableObject NoiseRangeAttribute { get; private set; } = null!;

    [Stored]
    public ProjectileData ProjectileData { get; private set; } = null!;

    [Stored]
    public FiringPattern FiringPattern { get; private set; } = null!;

    [Stored]
    public AssetObjectReference? WeaponVisualAsset { get; private set; }

    [Stored]
    public WeaponEquipCategory WeaponEquipCategory { get; private set; }

    [Stored]
    public GameplayEffectScriptableObject[] OnEquipEffects { get; private set; } = [];

    [Stored]
    public GameplayEffectScriptableObject[] OnFireEffects { get; private set; } = [];

    [Stored]
    public GameplayEffectScriptableObject[] OnReloadEffects { get; private set; } = [];

    /// <summary>One of these is played for each volley.</summary>
    [Stored]
    public List<PositionalAudioClipContext> OnFiredSfxList { get; private set; } = [];

    [Stored]
    public AudioPlayerScriptableObject? OnReloadSfx { get; private set; }

    [Stored]
    public AudioPlayerScriptableObject? OnOutOfAmmoSfx { get; private set; }

    [Stored]
    public NoiseProfile NoiseProfile { get; private set; } = null!;

    [Stored]
    public NoiseEvent NoiseEvent { get; private set; } = null!;

    [Stored]
    public bool EnableAimAssist { get; private set; } = true;

    /// <summary>Degrees that aim assist adds to the spread.</summary>
    [Stored]
    public float AimAssistSpread { get; private set; } = 5;

    public override AbilitySpec CreateSpec(AbilitySystemCharacter owner) => new WeaponAbilitySpec(this, owner, owner.Level, false);
}
