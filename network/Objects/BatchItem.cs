namespace Borvane.Network;

/// <summary>The kinds of items in a batch, in the order in which they are written.</summary>
internal enum BatchItem : byte
{
    Spawn = 1,
    Owner,
    Values,
    Call,
    Despawn,
}

/// <summary>Writes the items of a batch.</summary>
internal static class BatchItems
{
    /// <summary>Begins an item; <see cref="ByteWriter.EndSized"/> closes it.</summary>
    public static int BeginItem(this ByteWriter to, BatchItem kind)
    {
        to.WriteByte((byte)kind);
        return to.BeginSized();
    }

    public static void WriteSpawn(this ByteWriter to, NetworkObject target)
    {
        var item = to.BeginItem(BatchItem.Spawn);
        to.WriteInt16(target.ObjectId);
        to.WriteSigned(target.OwnerId);
        if (!target.IsSceneObject)
        {
            to.WriteUnsigned((ulong)target.TemplateIndex);
            to.WriteVector3(target.Position);
            to.WriteRotation(target.Rotation);
        }

        foreach (var component in target.Parts)
        {
            foreach (var value in component.Members.Values)
                WriteValue(to, component, value, isNew: true);
        }

        to.EndSized(item);
    }

    public static void WriteOwner(this ByteWriter to, NetworkObject target)
    {
        var item = to.BeginItem(BatchItem.Owner);
        to.WriteInt16(target.ObjectId);
        to.WriteSigned(target.OwnerId);
        to.EndSized(item);
    }

    /// <summary>Writes the changed values whose send interval has passed; nothing when there are none.</summary>
    public static void WriteChanges(this ByteWriter to, NetworkObject target, uint tick)
    {
        var before = to.Length;
        var item = to.BeginItem(BatchItem.Values);
        to.WriteInt16(target.ObjectId);
        var empty = to.Length;
        foreach (var component in target.Parts)
        {
            if (!component.HasChanges)
                continue;

            foreach (var value in component.Members.Values)
            {
                if (value.IsDue(tick))
                    WriteValue(to, component, value, isNew: false);
            }
        }

        if (to.Length == empty)
            to.Rewind(before);
        else
            to.EndSized(item);
    }

    /// <summary>Logs and leaves out a value that can't be written, so that the rest of the batch still goes out.</summary>
    private static void WriteValue(ByteWriter to, NetworkComponent component, SyncMember value, bool isNew)
    {
        var before = to.Length;
        to.WriteByte((byte)component.ComponentIndex);
        to.WriteByte((byte)value.Index);
        var start = to.BeginSized();
        try
        {
            if (isNew)
                value.WriteAll(to);

            if (isNew || value.WriteChanges(to))
            {
                to.EndSized(start);
                return;
            }
        }
        catch (Exception error)
        {
            component.Log.Exception(error, component);
        }

        to.Rewind(before);
    }
}
