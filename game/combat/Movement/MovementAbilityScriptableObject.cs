using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>An ability that moves its user: a roll, a dash, a charge, a kick, being knocked back.</summary>
public abstract class MovementAbilityScriptableObject : AbstractAbilityScriptableObject
{
    /// <summary>Applied to the user during the move. Its duration is the move's.</summary>
    [Stored]
    public GameplayEffectScriptableObject OnCastGameplayEffect { get; private set; } = null!;

    [Stored]
    public GameplayEffectScriptableObject[] OnDamageGameplayEffects { get; private set; } = [];

    [Stored]
    public GameplayEffectScriptableObject[] OnHitCharacterGameplayEffects { get; private set; } = [];

    /// <summary>Multiplies the user's speed, from the start of the move (0) to its end (1).</summary>
    [Stored]
    public AnimationCurve? RollSpeedCurve { get; private set; }

    /// <summary>Multiplies the curve. Ignored if there is none.</summary>
    [Stored]
    public float RollSpeedMultiplier { get; private set; } = 1;

    [Stored]
    public GameplayEffectScriptableObject? OnEndGameplayEffect { get; private set; }

    /// <summary>The part of the animation in which the weapon is hidden.</summary>
    [Stored]
    public float HideWeaponStartNormalizedTime { get; private set; }

    [Stored]
    public float HideWeaponEndNormalizedTime { get; private set; }

    [Stored]
    public FxStateData? FxData { get; private set; }

    /// <summary>Whether a move that isn't aimed goes where its user looks, not where its user walks.</summary>
    [Stored]
    public bool AlwaysUseAimDirection { get; private set; }

    [Stored]
    public bool EnableAimAssist { get; private set; } = true;

    [Stored]
    public float AimAssistSpread { get; private set; } = 5;

    [Stored]
    public AimLineType AimLineType { get; private set; }

    /// <summary>Metres. Used while the user's speed is 0.</summary>
    [Stored]
    public float AimLineDistance { get; private set; }

    [Stored]
    public float AimLineSpread { get; private set; }

    [Stored]
    public bool ShouldInterruptReload { get; private set; }

    /// <summary>How often it can be used before it has to recharge.</summary>
    [Stored]
    public int Counter { get; private set; } = 1;

    /// <summary>Seconds within which the next of these uses has to follow.</summary>
    [Stored]
    public float TimeBetweenAbilityActivation { get; private set; }

    /// <summary>Ticks before the move begins.</summary>
    [Stored]
    public uint ActivationDelay { get; private set; }
}
