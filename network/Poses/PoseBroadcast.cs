namespace Borvane.Network;

/// <summary>Sends the poses of all moving objects each tick, in small packets that may be lost.</summary>
internal sealed class PoseBroadcast(
    NetworkManager network,
    OrderedDictionary<short, NetworkObject> onServer,
    OrderedDictionary<short, NetworkObject> onClient)
{
    private const int LongestEntry = 10;
    private readonly ByteWriter packet = new(Link.MostUnreliable);
    private short lastId;

    public void Send()
    {
        Begin();
        foreach (var (id, target) in onServer)
        {
            if (target.Pose is null || !target.Pose.TryTake(out var pose))
                continue;

            // Ids mostly ascend, so the difference to the previous one fits into a byte together with the marks.
            packet.WriteSigned((id - lastId) << PackedPose.MarkBits | pose.Marks);
            lastId = id;
            pose.Write(packet);
            if (packet.Length + LongestEntry <= Link.MostUnreliable)
                continue;

            SendToAll();
            Begin();
        }

        // Sent even when nothing moves: clients estimate the server's time from it, because reliable packets come in bursts.
        SendToAll();
    }

    public void Read(ByteReader reader)
    {
        var tick = reader.ReadUInt32();
        network.Time.HeardPoses(tick);
        short id = 0;
        while (reader.Remaining > 0)
        {
            var head = reader.ReadSigned();
            id += (short)(head >> PackedPose.MarkBits);
            var pose = PackedPose.Read(reader, (int)head);
            if (!reader.HasFailed && onClient.TryGetValue(id, out var target))
                target.Pose?.Add(tick, pose);
        }
    }

    /// <summary>Moves every object except the player's own to its interpolated pose.</summary>
    public void Show()
    {
        if (network.IsServer)
            return;

        var shown = network.Time.Shown;
        foreach (var (_, target) in onClient)
        {
            if (target.Pose is { IsOwner: false } pose)
                pose.Show(shown);
        }
    }

    private void Begin()
    {
        lastId = 0;
        packet.Clear();
        packet.WriteByte((byte)PacketKind.Poses);
        packet.WriteUnsigned(network.World.Ticks.Tick);
    }

    private void SendToAll()
    {
        foreach (var connection in network.Server.Admitted)
            connection.Send(packet.Written, Channel.Unreliable);
    }
}
