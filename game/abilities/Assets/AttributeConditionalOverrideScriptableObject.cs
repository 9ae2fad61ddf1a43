namespace Borvane.Game.Abilities;

/// <summary>An attribute whose base value counts as at least the current value of another attribute.</summary>
public sealed class AttributeConditionalOverrideScriptableObject : AttributeScriptableObject
{
    [Stored]
    private AttributeScriptableObject? attributeToOverride = null;

    public override AttributeValue CalculateCurrentAttributeValue(
        AttributeValue attributeValue,
        IReadOnlyDictionary<AttributeScriptableObject, AttributeValue> otherAttributeValues)
    {
        var baseValue = attributeValue.BaseValue;
        if (attributeToOverride is not null
            && otherAttributeValues.TryGetValue(attributeToOverride, out var followed)
            && baseValue < followed.CurrentValue)
            baseValue = followed.CurrentValue;

        return attributeValue with { CurrentValue = Modified(baseValue, attributeValue.Modifier) };
    }

    public override bool Equals(object? other) =>
        other is AttributeConditionalOverrideScriptableObject attribute
        && attribute.Name == Name
        && ReferenceEquals(attribute.attributeToOverride, attributeToOverride);

    public override int GetHashCode() => HashCode.Combine(Name, attributeToOverride);
}
