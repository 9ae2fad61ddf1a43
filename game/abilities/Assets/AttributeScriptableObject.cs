namespace Borvane.Game.Abilities;

/// <summary>One named number of a character: health, armour, speed. Attributes of one name are one attribute.</summary>
public class AttributeScriptableObject : DataAsset
{
    public string Name = "";

    /// <summary>Counts things that nobody has by halves. What an effect gives or takes is rounded, but to one at least.</summary>
    public bool IsWhole;

    public virtual AttributeValue CalculateInitialValue(
        AttributeValue attributeValue,
        IReadOnlyDictionary<AttributeScriptableObject, AttributeValue> otherAttributeValues) => attributeValue;

    /// <summary>The value with its current value worked out anew.</summary>
    public virtual AttributeValue CalculateCurrentAttributeValue(
        AttributeValue attributeValue,
        IReadOnlyDictionary<AttributeScriptableObject, AttributeValue> otherAttributeValues) =>
        attributeValue with { CurrentValue = Modified(attributeValue.BaseValue, attributeValue.Modifier) };

    /// <summary>The new base value when an instant effect changes it.</summary>
    public virtual float ApplyModifier(AttributeValue attributeValue, AttributeModifier effectModifier) =>
        Modified(attributeValue.BaseValue, effectModifier);

    public override bool Equals(object? other) =>
        ReferenceEquals(this, other) || (other is AttributeScriptableObject attribute && attribute.Name == Name);

    public override int GetHashCode() => Name.GetHashCode();

    protected static float Modified(float baseValue, AttributeModifier modifier) =>
        modifier.Override != 0 ? modifier.Override : (baseValue + modifier.Add) * (modifier.Multiply + 1);
}
