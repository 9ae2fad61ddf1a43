namespace Borvane.Game.Abilities;

/// <summary>Serializes the types of the ability framework. Assets are sent as their indices in the registry.</summary>
public static class AbilitySerializers
{
    internal static NetworkedScriptableObjects Registry =>
        NetworkedScriptableObjects.Instance ?? throw new InvalidOperationException("The registry of networked assets is not loaded yet.");

    /// <summary>Registers the codecs of this framework. Called once per process.</summary>
    public static void Register()
    {
        Codec<AbstractAbilityScriptableObject?>.Set(
            AbilityScriptableObjectSerializer.WriteAbilityScriptableObject, AbilityScriptableObjectSerializer.ReadAbility);
        Codec<GameplayTag>.Set(GameplayTagSerializer.WriteGameplayTag, GameplayTagSerializer.ReadGameplayTag);
        Codec<AttributeConditionalOverrideScriptableObject>.Set(AttributeOverrideSerializer.WriteAttribute, AttributeOverrideSerializer.ReadAttribute);
        Codec<AttributeScriptableObject>.Set(AttributeSerializer.WriteAttribute, AttributeSerializer.ReadAttribute);
        Codec<AbilitySpec?>.Set(AbilitySpecSerializer.WriteAbilitySpec, AbilitySpecSerializer.ReadAbilitySpec);
        Codec<GameplayEffectScriptableObject>.Set(GameplayEffectSerializer.WriteGameplayEffect, GameplayEffectSerializer.ReadGameplayEffect);
        Codec<GameplayEffectSpec>.Set(GameEffectSpecSerializer.WriteGameEffectSpec, GameEffectSpecSerializer.ReadGameEffectSpec);
        Codec<AttributeModifier>.Set(WriteModifier, ReadModifier);
        Codec<AttributeValue>.Set(WriteValue, ReadValue);
        Codec<GameplayEffectContainer>.Set(WriteContainer, ReadContainer);
    }

    /// <summary>Returns the entry at an index. An index outside the list makes the reader fail.</summary>
    internal static T At<T>(ByteReader reader, IReadOnlyList<T> list, int place)
    {
        if ((uint)place < (uint)list.Count)
            return list[place];

        reader.Fail($"invalid index {place} in a list of {list.Count} {typeof(T).Name}");
        return default!;
    }

    private static void WriteModifier(ByteWriter writer, AttributeModifier value)
    {
        writer.WriteSingle(value.Add);
        writer.WriteSingle(value.Multiply);
        writer.WriteSingle(value.Override);
    }

    private static AttributeModifier ReadModifier(ByteReader reader) => new(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle());

    private static void WriteValue(ByteWriter writer, AttributeValue value)
    {
        AttributeSerializer.WriteAttribute(writer, value.Attribute!);
        WriteModifier(writer, value.Modifier);
        writer.WriteSingle(value.BaseValue);
        writer.WriteSingle(value.CurrentValue);
    }

    private static AttributeValue ReadValue(ByteReader reader) => new()
    {
        Attribute = AttributeSerializer.ReadAttribute(reader),
        Modifier = ReadModifier(reader),
        BaseValue = reader.ReadSingle(),
        CurrentValue = reader.ReadSingle(),
    };

    private static void WriteContainer(ByteWriter writer, GameplayEffectContainer value)
    {
        GameEffectSpecSerializer.WriteGameEffectSpec(writer, value.spec);
        writer.WriteUnsigned(value.modifiers is null ? uint.MaxValue : (uint)value.modifiers.Length);
        foreach (var modifier in value.modifiers ?? [])
        {
            writer.WriteByte(modifier is null ? (byte)1 : (byte)0);
            if (modifier is null)
                continue;

            AttributeSerializer.WriteAttribute(writer, modifier.Attribute);
            WriteModifier(writer, modifier.Modifier);
        }
    }

    private static GameplayEffectContainer ReadContainer(ByteReader reader)
    {
        var spec = GameEffectSpecSerializer.ReadGameEffectSpec(reader);
        var count = reader.ReadCount();
        if (count < 0)
            return new(spec, null);

        var modifiers = new GameplayEffectContainer.ModifierContainer?[count];
        for (var i = 0; i < count && !reader.HasFailed; i++)
            modifiers[i] = reader.ReadByte() == 1 ? null : new(AttributeSerializer.ReadAttribute(reader), ReadModifier(reader));

        return new(spec, modifiers);
    }
}
