namespace Borvane.Game.Abilities;

/// <summary>A character's value of one attribute.</summary>
public record struct AttributeValue
{
    public AttributeScriptableObject? Attribute;

    /// <summary>The sum of the modifiers in the current tick.</summary>
    public AttributeModifier Modifier;

    /// <summary>The value that instant effects and direct writes change.</summary>
    [Range(0, 10_000)]
    public float BaseValue;

    /// <summary>The value that gameplay uses: the base value with the modifier applied.</summary>
    public float CurrentValue;

    /// <summary>Clears the modifier and returns the value.</summary>
    public AttributeValue ResetModifier()
    {
        Modifier = default;
        return this;
    }
}
