using Borvane.Game.Abilities;

namespace Borvane.Game.Netcode;

/// <summary>Networked assets travel as their places in the registry's list, and as -1 for none.</summary>
internal static class AbstractNetworkedScriptableObjectSerializer
{
    public static void Write(ByteWriter writer, AbstractNetworkedScriptableObject? value) =>
        writer.WriteInt16(value is null ? (short)-1 : (short)AbilitySerializers.Registry.FindNetworkedScriptableObjectId(value));

    /// <summary>An asset of another kind than the one expected reads as none.</summary>
    public static T? Read<T>(ByteReader reader)
        where T : AbstractNetworkedScriptableObject =>
        reader.ReadInt16() is var place and not -1
            ? AbilitySerializers.At(reader, AbilitySerializers.Registry.NetworkedObjects, place) as T
            : null;
}
