namespace Borvane.Game.Abilities;

/// <summary>Reads attributes where one that is missing counts as nothing.</summary>
public static class AttributeReading
{
    public static float CurrentOf(this AbilitySystemCharacter character, AttributeScriptableObject? attribute) =>
        attribute is not null && character.AttributeComponent.GetAttributeValue(attribute, out var value) ? value.CurrentValue : 0;

    public static float BaseOf(this AbilitySystemCharacter character, AttributeScriptableObject? attribute) =>
        attribute is not null && character.AttributeComponent.GetAttributeValue(attribute, out var value) ? value.BaseValue : 0;

    /// <summary>Makes an effect of the character's own at level 1 and applies it to the character.</summary>
    public static GameplayEffectSpec ApplyOwn(this AbilitySystemCharacter character, GameplayEffectScriptableObject effect)
    {
        var spec = character.MakeOutgoingSpec(effect, 1);
        character.ApplyGameplayEffectSpecToSelf(spec);
        return spec;
    }
}
