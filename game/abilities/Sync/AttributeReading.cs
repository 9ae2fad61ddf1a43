namespace Borvane.Game.Abilities;

/// <summary>Reads attributes. A missing one counts as 0.</summary>
public static class AttributeReading
{
    public static float CurrentOf(this AbilitySystemCharacter character, AttributeScriptableObject? attribute) =>
        attribute is not null && character.AttributeComponent.GetAttributeValue(attribute, out var value) ? value.CurrentValue : 0;

    public static float BaseOf(this AbilitySystemCharacter character, AttributeScriptableObject? attribute) =>
        attribute is not null && character.AttributeComponent.GetAttributeValue(attribute, out var value) ? value.BaseValue : 0;
}
