using Borvane.Game.Abilities;
using Borvane.Game.Combat;

namespace Borvane.Game.Netcode;

/// <summary>Serializes a weapon or null. An ability of another kind is read as null.</summary>
public static class WeaponAbilityScriptableObjectSerializer
{
    public static void WriteWeaponAbilityScriptableObject(ByteWriter writer, WeaponAbilityScriptableObject? value) =>
        AbilityScriptableObjectSerializer.WriteAbilityScriptableObject(writer, value);

    public static WeaponAbilityScriptableObject? ReadWeaponAbilityScriptableObject(ByteReader reader) =>
        AbilityScriptableObjectSerializer.ReadAbility(reader) as WeaponAbilityScriptableObject;
}

/// <summary>Serializes a gadget, under the same rules as a weapon.</summary>
public static class GadgetAbilityScriptableObjectSerializer
{
    public static void WriteWeaponAbilityScriptableObject(ByteWriter writer, GadgetAbilityScriptableObject? value) =>
        AbilityScriptableObjectSerializer.WriteAbilityScriptableObject(writer, value);

    public static GadgetAbilityScriptableObject? ReadWeaponAbilityScriptableObject(ByteReader reader) =>
        AbilityScriptableObjectSerializer.ReadAbility(reader) as GadgetAbilityScriptableObject;
}
