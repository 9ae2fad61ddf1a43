namespace Borvane.Game.Abilities;

/// <summary>A character's value of one attribute.</summary>
public record struct AttributeValue
{
    public AttributeScriptableObject? Attribute;

    /// <summary>The modifiers summed in the present tick.</summary>
    public AttributeModifier Modifier;

    /// <summary>What instant effects and direct writes change.</summary>
    [Range(0, 10_000)]
    public float BaseValue;

    /// <summary>What gameplay reads: the base with the modifier applied.</summary>
    public float CurrentValue;

    /// <summary>Takes its modifiers back and gives the value.</summary>
    public AttributeValue ResetModifier()
    {
        Modifier = default;
        return this;
    }
}
