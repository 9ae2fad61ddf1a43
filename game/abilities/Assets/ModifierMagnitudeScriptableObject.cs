namespace Borvane.Game.Abilities;

/// <summary>How much: a number worked out for one application of an effect.</summary>
public abstract class ModifierMagnitudeScriptableObject : DataAsset
{
    /// <summary>Called whenever a spec begins anew.</summary>
    public virtual void Initialise(GameplayEffectSpec spec)
    {
    }

    public abstract float? CalculateMagnitude(GameplayEffectSpec spec);

    protected static float CurrentOf(GameplayEffectSpec spec, AttributeScriptableObject? attribute) => spec.Source?.CurrentOf(attribute) ?? 0;
}

/// <summary>Always the same.</summary>
public sealed class FlatModifierMagnitude : ModifierMagnitudeScriptableObject
{
    [Stored]
    private float magnitude;

    public float Magnitude => magnitude;

    public override float? CalculateMagnitude(GameplayEffectSpec spec) => magnitude;
}

/// <summary>Follows a curve from the application (0) to the end (1).</summary>
public sealed class CurveModifierMagnitude : ModifierMagnitudeScriptableObject
{
    [Stored]
    private AnimationCurve curve = new();

    // An effect without a duration stands at its end.
    public override float? CalculateMagnitude(GameplayEffectSpec spec) =>
        curve.Evaluate(spec.TotalDuration == 0 ? 1 : 1 - spec.DurationRemaining / spec.TotalDuration);
}

/// <summary>A share of an attribute of whoever applies the effect.</summary>
public sealed class AttributeBasedModifierMagnitude : ModifierMagnitudeScriptableObject
{
    [Stored]
    private AttributeScriptableObject? attribute;

    [Stored]
    private float magnitude;

    public float Magnitude
    {
        get => magnitude;
        set => magnitude = value;
    }

    public override float? CalculateMagnitude(GameplayEffectSpec spec) => CurrentOf(spec, attribute) * magnitude;
}

/// <summary>Two attributes of whoever applies the effect, multiplied.</summary>
public sealed class AttributeBasedAttributeMultiplierModifierMagnitude : ModifierMagnitudeScriptableObject
{
    [Stored]
    private AttributeScriptableObject? attribute;

    [Stored]
    private AttributeScriptableObject? attributeMultiplier;

    public override float? CalculateMagnitude(GameplayEffectSpec spec) =>
        CurrentOf(spec, attribute) * CurrentOf(spec, attributeMultiplier);
}
