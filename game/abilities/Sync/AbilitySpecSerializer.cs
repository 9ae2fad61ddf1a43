namespace Borvane.Game.Abilities;

/// <summary>Serializes an ability spec: the common part, the name of its type, then the fields of that type.</summary>
public static class AbilitySpecSerializer
{
    public static void WriteAbilitySpec(ByteWriter writer, AbilitySpec? value)
    {
        writer.WriteBool(value is not null);
        if (value is null)
            return;

        AbilityScriptableObjectSerializer.WriteAbilityScriptableObject(writer, value.Ability);
        writer.WriteSigned((int)value.Level);
        writer.WriteBool(value.IsActive.Value);
        var owner = value.Owner?.NetworkObject;
        writer.WriteBool(owner is not null);
        if (owner is not null)
            writer.WriteObject(owner);

        writer.WriteText(value.GetType().Name);
        value.Write(writer);
    }

    public static AbilitySpec? ReadAbilitySpec(ByteReader reader)
    {
        if (!reader.ReadBool())
            return null;

        var ability = AbilityScriptableObjectSerializer.ReadAbility(reader);
        var level = reader.ReadInt32();
        var isActive = reader.ReadBool();
        var owner = reader.ReadBool() ? reader.ReadObject()?.Get<AbilitySystemCharacter>() : null;
        var name = reader.ReadText() ?? "";
        if (reader.HasFailed)
            return null;

        if (ability is null)
        {
            reader.Fail($"Failed to create AbilitySpec type {name}");
            return null;
        }

        var kind = AbilitySpecTypeRepository.GetAbilitySpecType(name);
        try
        {
            var spec = AbilitySpecTypeRepository.Make(kind, ability, owner, level, isActive);
            spec.Read(reader);
            return spec;
        }
        catch (Exception error)
        {
            reader.Fail($"@@ => [Exception] {kind} {ability} {owner} {error.Message}");
            return null;
        }
    }
}
