namespace Borvane.Network;

/// <summary>How objects and components are named on the wire: by their numbers, which every peer shares.</summary>
public static class ObjectCodecs
{
    /// <summary>An object that is not spawned can't be found by anybody else, and reads as none.</summary>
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

    /// <summary>The component; none when it is not here.</summary>
    public static NetworkComponent? ReadComponent(this ByteReader from)
    {
        var place = from.ReadObject();
        var index = from.ReadByte();
        if (place is null || index < place.Parts.Count)
            return place?.Parts[index];

        place.Log.Warning($"Component {index} of '{place.Object}' (object {place.ObjectId}) was named, which has {place.Parts.Count}.", place);
        return null;
    }

    /// <summary>The component; one of another kind makes the item unreadable.</summary>
    public static T? ReadComponent<T>(this ByteReader from)
        where T : class
    {
        var found = from.ReadComponent();
        if (found is not (null or T))
            from.Fail($"{found} is no {typeof(T).Name}");

        return found as T;
    }
}
