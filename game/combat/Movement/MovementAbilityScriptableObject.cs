using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>An ability that moves its user: a roll, a dash, a charge, a kick, being knocked back.</summary>
public abstract class MovementAbilityScriptableObject : AbstractAbilityScriptableObject
{
    /// <summary>Lies on the user during the move; its duration is the move's.</summary>
    [Stored]
    private GameplayEffectScriptableObject onCastGameplayEffect = null!;

    [Stored]
    private GameplayEffectScriptableObject[] onDamageGameplayEffects = [];

    [Stored]
    private GameplayEffectScriptableObject[] onHitCharacterGameplayEffects = [];

    /// <summary>Times the user's speed, from the beginning of the move (0) to its end (1).</summary>
    [Stored]
    private AnimationCurve? rollSpeedCurve;

    /// <summary>Multiplies the curve; without one it counts for nothing.</summary>
    [Stored]
    private float rollSpeedMultiplier = 1;

    [Stored]
    private GameplayEffectScriptableObject? onEndGameplayEffect;

    /// <summary>The part of the animation without a weapon in the hand.</summary>
    [Stored]
    private float hideWeaponStartNormalizedTime;

    [Stored]
    private float hideWeaponEndNormalizedTime;

    [Stored]
    private FxStateData? fxData;

    /// <summary>Without aiming it goes where the user looks, not where the user walks.</summary>
    [Stored]
    private bool alwaysUseAimDirection;

    [Stored]
    private bool enableAimAssist = true;

    [Stored]
    private float aimAssistSpread = 5;

    [Stored]
    private AimLineType aimLineType;

    /// <summary>Metres, for a user without a speed.</summary>
    [Stored]
    private float aimLineDistance;

    [Stored]
    private float aimLineSpread;

    [Stored]
    private bool shouldInterruptReload;

    /// <summary>How often it can be used before it has to recharge.</summary>
    [Stored]
    private int counter = 1;

    /// <summary>Seconds that the next of these uses may wait.</summary>
    [Stored]
    private float timeBetweenAbilityActivation;

    /// <summary>Ticks before the move begins.</summary>
    [Stored]
    private uint activationDelay;

    public GameplayEffectScriptableObject OnCastGameplayEffect => onCastGameplayEffect;

    public GameplayEffectScriptableObject[] OnDamageGameplayEffects => onDamageGameplayEffects;

    public GameplayEffectScriptableObject[] OnHitCharacterGameplayEffects => onHitCharacterGameplayEffects;

    public AnimationCurve? RollSpeedCurve => rollSpeedCurve;

    public float RollSpeedMultiplier => rollSpeedMultiplier;

    public GameplayEffectScriptableObject? OnEndGameplayEffect => onEndGameplayEffect;

    public float HideWeaponStartNormalizedTime => hideWeaponStartNormalizedTime;

    public float HideWeaponEndNormalizedTime => hideWeaponEndNormalizedTime;

    public FxStateData? FxData => fxData;

    public bool AlwaysUseAimDirection => alwaysUseAimDirection;

    public bool EnableAimAssist => enableAimAssist;

    public float AimAssistSpread => aimAssistSpread;

    public AimLineType AimLineType => aimLineType;

    public float AimLineDistance => aimLineDistance;

    public float AimLineSpread => aimLineSpread;

    public bool ShouldInterruptReload => shouldInterruptReload;

    public int Counter => counter;

    public float TimeBetweenAbilityActivation => timeBetweenAbilityActivation;

    public uint ActivationDelay => activationDelay;
}
