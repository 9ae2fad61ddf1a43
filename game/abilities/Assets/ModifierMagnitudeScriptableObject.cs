namespace Borvane.Game.Abilities;

/// <summary>The magnitude of a modifier, calculated for one application of an effect.</summary>
public abstract class ModifierMagnitudeScriptableObject : DataAsset
{
    /// <summary>Called whenever an application of the effect starts or is reset.</summary>
    public virtual void Initialise(GameplayEffectSpec spec)
    {
    }

    public abstract float? CalculateMagnitude(GameplayEffectSpec spec);

    protected static float CurrentOf(GameplayEffectSpec spec, AttributeScriptableObject? attribute) => spec.Source?.CurrentOf(attribute) ?? 0;
}

/// <summary>A constant magnitude.</summary>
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

    // For an effect without a duration, the end of the curve counts.
    public override float? CalculateMagnitude(GameplayEffectSpec spec) =>
        curve.Evaluate(spec.TotalDuration == 0 ? 1 : 1 - spec.DurationRemaining / spec.TotalDuration);
}

/// <summary>An attribute of the effect's source, multiplied by a factor.</summary>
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

/// <summary>The product of two attributes of the effect's source.</summary>
public sealed class AttributeBasedAttributeMultiplierModifierMagnitude : ModifierMagnitudeScriptableObject
{
    [Stored]
    private AttributeScriptableObject? attribute;

    [Stored]
    private AttributeScriptableObject? attributeMultiplier;

    public override float? CalculateMagnitude(GameplayEffectSpec spec) =>
        CurrentOf(spec, attribute) * CurrentOf(spec, attributeMultiplier);
}
