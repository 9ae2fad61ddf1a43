namespace Borvane.Game.Abilities;

/// <summary>One application of an effect: its source and target, its timers and its id.</summary>
public sealed class GameplayEffectSpec
{
    /// <summary>Creates a spec that was received: active and without an instigator.</summary>
    public GameplayEffectSpec(
        GameplayEffectScriptableObject gameplayEffect,
        float level,
        float timeUntilPeriodTick,
        float durationRemaining,
        float totalDuration)
    {
        GameplayEffect = gameplayEffect;
        Level = level;
        TimeUntilPeriodTick = timeUntilPeriodTick;
        DurationRemaining = durationRemaining;
        TotalDuration = totalDuration;
    }

    private GameplayEffectSpec(GameplayEffectScriptableObject gameplayEffect, AbilitySystemCharacter? source, Component? instigator, float level)
    {
        GameplayEffect = gameplayEffect;
        Source = source;
        Instigator = instigator;
        Level = level;
        var definition = gameplayEffect.GameplayEffect;
        if (definition.DurationModifier is { } duration)
            TotalDuration = definition.DurationMultiplier * (duration.CalculateMagnitude(this) ?? 0);

        Reset();
    }

    public GameplayEffectScriptableObject GameplayEffect { get; }

    public float Level { get; private set; }

    /// <summary>The character that applies the effect. Attribute-based magnitudes use its attributes.</summary>
    public AbilitySystemCharacter? Source { get; private set; }

    public AbilitySystemCharacter? Target { get; private set; }

    /// <summary>What caused it: a projectile, the character itself, the ring.</summary>
    public Component? Instigator { get; private set; }

    public float TimeUntilPeriodTick { get; set; }

    public float DurationRemaining { get; set; }

    public float TotalDuration { get; set; }

    /// <summary>Whether the character's tags allow the effect. Checked when it is applied and in each tick.</summary>
    public bool IsActive { get; set; } = true;

    public GameplayEffectSpecId Id { get; set; }

    public static GameplayEffectSpec CreateNew(
        GameplayEffectScriptableObject gameplayEffect,
        AbilitySystemCharacter? source,
        Component? instigator,
        float level) => new(gameplayEffect, source, instigator, level);

    /// <summary>Resets the timers to the start of an application.</summary>
    public void Reset()
    {
        foreach (var modifier in GameplayEffect.GameplayEffect.Modifiers)
            (modifier.ModifierMagnitude ?? throw MissingMagnitude()).Initialise(this);

        if (GameplayEffect.GameplayEffect.DurationModifier is not null)
            DurationRemaining = TotalDuration;

        TimeUntilPeriodTick = GameplayEffect.Period.ExecuteOnApplication ? 0 : GameplayEffect.Period.Period;
    }

    public GameplayEffectSpec SetTarget(AbilitySystemCharacter? target)
    {
        Target = target;
        return this;
    }

    public GameplayEffectSpec SetSource(AbilitySystemCharacter? source)
    {
        Source = source;
        return this;
    }

    public GameplayEffectSpec SetLevel(float level)
    {
        Level = level;
        return this;
    }

    public GameplayEffectSpec SetInstigator(Component? behaviourObject)
    {
        Instigator = behaviourObject;
        return this;
    }

    public GameplayEffectSpec SetDuration(float duration)
    {
        DurationRemaining = duration;
        return this;
    }

    public void SetTotalDuration(float totalDuration) => TotalDuration = totalDuration;

    public GameplayEffectSpec UpdateRemainingDuration(float deltaTime)
    {
        DurationRemaining -= deltaTime;
        return this;
    }

    public GameplayEffectSpec TickPeriodic(float deltaTime, out bool executePeriodicTick)
    {
        executePeriodicTick = false;
        TimeUntilPeriodTick -= deltaTime;
        if (TimeUntilPeriodTick > 0)
            return this;

        TimeUntilPeriodTick = GameplayEffect.Period.Period;
        executePeriodicTick = GameplayEffect.Period.Period > 0 || GameplayEffect.Period.ReevaluateEffectValue;
        return this;
    }

    private InvalidOperationException MissingMagnitude() =>
        new($"Effect '{GameplayEffect.AssetName}' has a modifier without a magnitude: set one in its file.");
}
