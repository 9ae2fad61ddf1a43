namespace Borvane.Game.Abilities;

/// <summary>Serializes an ability asset, which may be null.</summary>
public static class AbilityScriptableObjectSerializer
{
    public static void WriteAbilityScriptableObject(ByteWriter writer, AbstractAbilityScriptableObject? value) =>
        writer.WriteInt16(value is null ? (short)-1 : (short)AbilitySerializers.Registry.FindAbilityId(value));

    public static AbstractAbilityScriptableObject? ReadAbility(ByteReader reader) =>
        reader.ReadInt16() is var place and not -1 ? AbilitySerializers.At(reader, AbilitySerializers.Registry.Abilities, place) : null;
}

public static class GameplayTagSerializer
{
    public static void WriteGameplayTag(ByteWriter writer, GameplayTag value) => writer.WriteSigned(AbilitySerializers.Registry.FindGameplayTagId(value));

    public static GameplayTag ReadGameplayTag(ByteReader reader) => AbilitySerializers.At(reader, AbilitySerializers.Registry.GameplayTags, reader.ReadInt32());
}

public static class AttributeSerializer
{
    public static void WriteAttribute(ByteWriter writer, AttributeScriptableObject value) =>
        writer.WriteSigned(AbilitySerializers.Registry.FindAttributeId(value));

    public static AttributeScriptableObject ReadAttribute(ByteReader reader) =>
        AbilitySerializers.At(reader, AbilitySerializers.Registry.Attributes, reader.ReadInt32());
}

/// <summary>Serializes an attribute that depends on another one. Reading any other attribute fails.</summary>
public static class AttributeOverrideSerializer
{
    public static void WriteAttribute(ByteWriter writer, AttributeConditionalOverrideScriptableObject value) =>
        AttributeSerializer.WriteAttribute(writer, value);

    public static AttributeConditionalOverrideScriptableObject ReadAttribute(ByteReader reader)
    {
        var attribute = AttributeSerializer.ReadAttribute(reader);
        if (attribute is not AttributeConditionalOverrideScriptableObject && !reader.HasFailed)
            reader.Fail($"attribute '{attribute.Name}' does not depend on another one");

        return (attribute as AttributeConditionalOverrideScriptableObject)!;
    }
}

public static class GameplayEffectSerializer
{
    public static void WriteGameplayEffect(ByteWriter writer, GameplayEffectScriptableObject value) =>
        writer.WriteSigned(AbilitySerializers.Registry.FindGameplayEffectsId(value));

    public static GameplayEffectScriptableObject ReadGameplayEffect(ByteReader reader) =>
        AbilitySerializers.At(reader, AbilitySerializers.Registry.GameplayEffects, reader.ReadInt32());
}
