namespace Borvane.Game.Abilities;

/// <summary>A named value of a character: health, armour, speed. Attributes with the same name are equal.</summary>
public class AttributeScriptableObject : DataAsset
{
    public string Name = "";

    /// <summary>
    /// Whether the value is a whole number, such as ammunition. Changes by effects are then rounded, but to at least 1.
    /// </summary>
    public bool IsWhole;

    public virtual AttributeValue CalculateInitialValue(
        AttributeValue attributeValue,
        IReadOnlyDictionary<AttributeScriptableObject, AttributeValue> otherAttributeValues) => attributeValue;

    /// <summary>Returns the value with its current value recomputed.</summary>
    public virtual AttributeValue CalculateCurrentAttributeValue(
        AttributeValue attributeValue,
        IReadOnlyDictionary<AttributeScriptableObject, AttributeValue> otherAttributeValues) =>
        attributeValue with { CurrentValue = Modified(attributeValue.BaseValue, attributeValue.Modifier) };

    /// <summary>Returns the base value after an instant effect.</summary>
    public virtual float ApplyModifier(AttributeValue attributeValue, AttributeModifier effectModifier) =>
        Modified(attributeValue.BaseValue, effectModifier);

    public override bool Equals(object? other) =>
        ReferenceEquals(this, other) || (other is AttributeScriptableObject attribute && attribute.Name == Name);

    public override int GetHashCode() => Name.GetHashCode();

    protected static float Modified(float baseValue, AttributeModifier modifier) =>
        modifier.Override != 0 ? modifier.Override : (baseValue + modifier.Add) * (modifier.Multiply + 1);
}
