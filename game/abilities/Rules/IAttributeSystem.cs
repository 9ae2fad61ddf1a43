namespace Borvane.Game.Abilities;

/// <summary>The attribute values of one character, as the effects engine works on them.</summary>
public interface IAttributeSystem
{
    bool GetAttributeValue(AttributeScriptableObject attribute, out AttributeValue value);

    bool IsAtMaxValue(AttributeScriptableObject attribute);

    void SetAttributeBaseValue(AttributeScriptableObject attribute, float value);

    void UpdateAttributeCurrentValues();

    /// <summary>Adds one computed modifier to the attribute's sum.</summary>
    void UpdateAttributeModifiers(AttributeScriptableObject attribute, AttributeModifier modifier, out AttributeValue value);

    void ResetAttributeModifiers();
}
