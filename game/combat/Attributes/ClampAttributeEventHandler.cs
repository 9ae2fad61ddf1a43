using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>Keeps an attribute at or below another one: health below maximum health.</summary>
public sealed class ClampAttributeEventHandler : AbstractAttributeEventHandler
{
    [Stored]
    private AttributeScriptableObject primaryAttribute = null!;

    [Stored]
    private AttributeScriptableObject maxAttribute = null!;

    public override bool IsPredicted => true;

    public override void PreAttributeChange(
        BaseAttributeComponent attributeSystem,
        IReadOnlyDictionary<AttributeScriptableObject, AttributeValue> previousValues,
        AttributeMap currentAttributeValues)
    {
        if (!currentAttributeValues.TryGetValue(primaryAttribute, out var value)
            || !currentAttributeValues.TryGetValue(maxAttribute, out var max)
            || (value.CurrentValue <= max.CurrentValue && value.BaseValue <= max.BaseValue))
            return;

        currentAttributeValues[primaryAttribute] = value with
        {
            CurrentValue = Math.Min(value.CurrentValue, max.CurrentValue),
            BaseValue = Math.Min(value.BaseValue, max.BaseValue),
        };
    }

    public override bool IsAtMaxValue(
        AttributeScriptableObject attribute,
        IReadOnlyDictionary<AttributeScriptableObject, AttributeValue> attributeValues) =>
        attribute.Equals(primaryAttribute)
        && attributeValues.TryGetValue(primaryAttribute, out var value)
        && attributeValues.TryGetValue(maxAttribute, out var max)
        && value.CurrentValue >= max.CurrentValue;
}
