namespace Borvane.Network;

/// <summary>
/// The pose in which an object came to rest. It is sent each time, even when it is the same as before, because the poses in between
/// may have been lost.
/// </summary>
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
