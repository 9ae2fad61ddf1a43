namespace Borvane.Network;

/// <summary>Where an object came to rest. Sent each time, even when the place is the same as before, as the poses in between may have been lost.</summary>
internal sealed class RestingPlace(NetworkPose moved) : SyncMember(0)
{
    private PackedPose place;

    public void Set(PackedPose pose)
    {
        place = pose;
        MarkChanged();
    }

    internal override void WriteAll(ByteWriter writer)
    {
        writer.WriteByte((byte)place.Marks);
        place.Write(writer);
    }

    internal override void Read(ByteReader reader, bool apply)
    {
        var pose = PackedPose.Read(reader, marks: reader.ReadByte());
        if (apply && !reader.HasFailed)
            moved.Rest(pose);
    }

    protected override void ResetValue() => place = default;
}
