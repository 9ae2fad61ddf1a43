namespace Borvane.Game.Abilities;

public enum DurationPolicy
{
    /// <summary>Changes base values once and is never stored.</summary>
    Instant = 0,

    /// <summary>Lasts until it is removed.</summary>
    Infinite = 1,

    HasDuration = 2,
}

/// <summary>How an effect that is applied again is combined with the stored one.</summary>
public enum EffectStackingPolicy
{
    AllowStacking = 0,
    SelectHighestLevel = 1,
    OverrideWithLatest = 2,
}

public enum AttributeModifierType
{
    Add = 0,

    /// <summary>
    /// An instant effect multiplies the base value by the amount. Lasting ones multiply the value by 1 plus the sum of their amounts.
    /// </summary>
    Multiply = 1,

    Override = 2,
}

/// <summary>An effect on a character: its duration, its period, and the attributes and tags that it changes.</summary>
public sealed class GameplayEffectScriptableObject : DataAsset
{
    public GameplayEffectDefinitionContainer GameplayEffect = new();
    public GameplayEffectTags GameplayEffectTags = new();
    public GameplayEffectPeriod Period;
    public EffectStackingPolicy StackingPolicy;

    /// <summary>Whether the effect is removed when the ability that applied it is cancelled.</summary>
    [Stored]
    public bool CleanupOnCancel { get; private set; } = true;

    /// <summary>
    /// Orders the effects of a character. If several change an attribute, only the override of the one with the highest priority
    /// counts.
    /// </summary>
    [Stored]
    public int Priority { get; private set; }

    public void SetPriority(int value) => Priority = value;
}

/// <summary>How long an effect lasts and what it changes.</summary>
public struct GameplayEffectDefinitionContainer()
{
    public DurationPolicy DurationPolicy;

    /// <summary>Seconds, times <see cref="DurationMultiplier"/>.</summary>
    public ModifierMagnitudeScriptableObject? DurationModifier;

    [Range(0, 3600)]
    public float DurationMultiplier;
    public GameplayEffectModifier[] Modifiers = [];
    public GameplayCustomModifier CustomModifier;
}

public struct GameplayEffectTags()
{
    public GameplayTag[] GrantedTags = [];

    /// <summary>While these aren't met, the effect is inactive, but its time still runs.</summary>
    public GameplayTagRequirements OngoingTagRequirements;

    /// <summary>If these aren't met, the effect isn't applied at all.</summary>
    public GameplayTagRequirements ApplicationTagRequirements;
}

public struct GameplayEffectPeriod
{
    /// <summary>Seconds between executions; 0 for none.</summary>
    public float Period;

    /// <summary>Executes on the first tick, not only after the first period.</summary>
    public bool ExecuteOnApplication;

    /// <summary>Recomputes the modifiers in each period instead of applying the effect again.</summary>
    public bool ReevaluateEffectValue;
}

/// <summary>How an effect changes one attribute: the magnitude times the multiplier.</summary>
public struct GameplayEffectModifier
{
    public AttributeScriptableObject? Attribute;
    public AttributeModifierType ModifierOperator;
    public ModifierMagnitudeScriptableObject? ModifierMagnitude;

    [Range(-10_000, 10_000)]
    public float Multiplier;

    public readonly float? CalculateMagnitude(GameplayEffectSpec spec) => ModifierMagnitude?.CalculateMagnitude(spec);

    public readonly float AmountFor(GameplayEffectSpec spec)
    {
        var amount = Multiplier * (CalculateMagnitude(spec) ?? 0);
        return Attribute is { IsWhole: true } && ModifierOperator != AttributeModifierType.Multiply && amount != 0
            ? MathF.CopySign(MathF.Max(1, MathF.Round(MathF.Abs(amount), MidpointRounding.AwayFromZero)), amount)
            : amount;
    }
}

/// <summary>A change that is calculated in code, such as damage or regeneration.</summary>
public struct GameplayCustomModifier
{
    public GameplayCalculateModifier? CalculateModifier;
    public ModifierMagnitudeScriptableObject? ModifierMagnitude;

    /// <summary>Only used when the effect changes base values, not for lasting modifiers.</summary>
    [Range(0, 10_000)]
    public float Multiplier;

    public readonly float? CalculateMagnitude(GameplayEffectSpec spec) => ModifierMagnitude?.CalculateMagnitude(spec);
}
