namespace Borvane.Network;

/// <summary>Sends references to objects and components by their ids, which are the same on every peer.</summary>
public static class ObjectCodecs
{
    /// <summary>An object that is not spawned is read as null, because other peers can't find it.</summary>
    public static void WriteObject(this ByteWriter to, NetworkObject? value)
    {
        to.WriteBool(value is { IsSpawned: true });
        to.WriteInt16(value?.ObjectId ?? -1);
    }

    public static NetworkObject? ReadObject(this ByteReader from)
    {
        var isSpawned = from.ReadBool();
        var id = from.ReadInt16();
        return isSpawned && NetworkManager.Instance is { } network && network.Objects.TryFind(id, out var found) ? found : null;
    }

    public static void WriteComponent(this ByteWriter to, NetworkComponent? value)
    {
        to.WriteObject(value?.NetworkObject);
        to.WriteByte((byte)Math.Max(0, value?.ComponentIndex ?? 0));
    }

    /// <summary>Reads a component; null when it doesn't exist here.</summary>
    public static NetworkComponent? ReadComponent(this ByteReader from)
    {
        var place = from.ReadObject();
        var index = from.ReadByte();
        if (place is null || index < place.Parts.Count)
            return place?.Parts[index];

        place.Log.Warning($"A packet names component {index} of '{place.Object}' (object {place.ObjectId}), which has {place.Parts.Count}.", place);
        return null;
    }

    /// <summary>Reads a component. One of another type makes the item unreadable.</summary>
    public static T? ReadComponent<T>(this ByteReader from)
        where T : class
    {
        var found = from.ReadComponent();
        if (found is not (null or T))
            from.Fail($"{found} is not a {typeof(T).Name}");

        return found as T;
    }
}
