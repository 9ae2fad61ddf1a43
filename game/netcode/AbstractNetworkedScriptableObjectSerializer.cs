using Borvane.Game.Abilities;

namespace Borvane.Game.Netcode;

/// <summary>Serializes a networked asset as its index in the registry's list, or as -1 for null.</summary>
internal static class AbstractNetworkedScriptableObjectSerializer
{
    public static void Write(ByteWriter writer, AbstractNetworkedScriptableObject? value) =>
        writer.WriteInt16(value is null ? (short)-1 : (short)AbilitySerializers.Registry.FindNetworkedScriptableObjectId(value));

    /// <summary>An asset of another type than the expected one is read as null.</summary>
    public static T? Read<T>(ByteReader reader)
        where T : AbstractNetworkedScriptableObject =>
        reader.ReadInt16() is var place and not -1
            ? AbilitySerializers.At(reader, AbilitySerializers.Registry.NetworkedObjects, place) as T
            : null;
}
