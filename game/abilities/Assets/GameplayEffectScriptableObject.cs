namespace Borvane.Game.Abilities;

public enum DurationPolicy
{
    /// <summary>Changes base values once and is never stored.</summary>
    Instant = 0,

    /// <summary>Lasts until somebody removes it.</summary>
    Infinite = 1,

    HasDuration = 2,
}

/// <summary>What becomes of a stored effect when the same one is applied again.</summary>
public enum EffectStackingPolicy
{
    AllowStacking = 0,
    SelectHighestLevel = 1,
    OverrideWithLatest = 2,
}

public enum AttributeModifierType
{
    Add = 0,

    /// <summary>Instant: the base times the value. Lasting: the current value times one plus the value.</summary>
    Multiply = 1,

    Override = 2,
}

/// <summary>One change to a character: how long, which attributes, which tags, how often.</summary>
public sealed class GameplayEffectScriptableObject : DataAsset
{
    public GameplayEffectDefinitionContainer GameplayEffect = new();
    public GameplayEffectTags GameplayEffectTags = new();
    public GameplayEffectPeriod Period;
    public EffectStackingPolicy StackingPolicy;

    /// <summary>Whether it goes when the ability that applied it is cancelled.</summary>
    [Stored]
    public bool CleanupOnCancel { get; private set; } = true;

    /// <summary>Orders the effects of a character; the override of the highest counts.</summary>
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

    /// <summary>While they are not met the effect rests; its time still runs.</summary>
    public GameplayTagRequirements OngoingTagRequirements;

    /// <summary>Unless they are met the effect is not applied at all.</summary>
    public GameplayTagRequirements ApplicationTagRequirements;
}

public struct GameplayEffectPeriod
{
    /// <summary>Seconds between executions; 0 for none.</summary>
    public float Period;

    /// <summary>Executes on the first tick, not only after the first period.</summary>
    public bool ExecuteOnApplication;

    /// <summary>Works the modifiers out anew instead of applying the effect again.</summary>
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

/// <summary>A change that code works out: damage, regeneration.</summary>
public struct GameplayCustomModifier
{
    public GameplayCalculateModifier? CalculateModifier;
    public ModifierMagnitudeScriptableObject? ModifierMagnitude;

    /// <summary>Counts for instant effects only.</summary>
    [Range(0, 10_000)]
    public float Multiplier;

    public readonly float? CalculateMagnitude(GameplayEffectSpec spec) => ModifierMagnitude?.CalculateMagnitude(spec);
}
