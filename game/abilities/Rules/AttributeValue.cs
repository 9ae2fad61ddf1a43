namespace Borvane.Game.Abilities;

/// <summary>A character's value of one attribute.</summary>
public record struct AttributeValue
{
    public AttributeScriptableObject? Attribute;

    /// <summary>The modifiers summed in the present tick.</summary>
    public AttributeModifier Modifier;

    /// <summary>What instant effects and direct writes change.</summary>
    public float BaseValue;

    /// <summary>What gameplay reads: the base with the modifier applied.</summary>
    public float CurrentValue;

    public readonly AttributeValue ResetModifier() => this with { Modifier = default };
}
