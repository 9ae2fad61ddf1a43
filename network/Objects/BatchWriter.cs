namespace Borvane.Network;

/// <summary>
/// Collects what changed in a tick and sends it as one reliable packet to each client: new objects, owners, values, calls,
/// despawns. Data for several clients is written only once.
/// </summary>
internal sealed class BatchWriter(NetworkManager network, OrderedDictionary<short, NetworkObject> objects)
{
    private readonly List<NetworkObject> spawned = [];
    private readonly List<NetworkObject> ownerChanged = [];
    private readonly List<NetworkObject> changed = [];
    private readonly List<(short Id, uint Group)> despawned = [];
    private readonly List<SharedBatch> shared = [];
    private readonly ByteWriter packet = new(2048);
    private readonly ByteWriter body = new(2048);
    private readonly PackedStream own = new();
    private int sharedCount;

    public CallBuffer Calls { get; } = new();

    public void Spawned(NetworkObject target) => spawned.Add(target);

    public void OwnerChanged(NetworkObject target)
    {
        if (!ownerChanged.Contains(target))
            ownerChanged.Add(target);
    }

    public void NoteChanged(NetworkObject target)
    {
        target.IsNoted = true;
        changed.Add(target);
    }

    public void Despawned(NetworkObject target)
    {
        // An object that is spawned and despawned within one tick is never sent.
        if (!spawned.Remove(target))
            despawned.Add((target.ObjectId, target.Group));

        ownerChanged.Remove(target);
        if (target.IsNoted)
            changed.Remove(target);

        target.IsNoted = false;
    }

    public void Clear()
    {
        spawned.Clear();
        ownerChanged.Clear();
        foreach (var target in changed)
            target.IsNoted = false;

        changed.Clear();
        despawned.Clear();
        Calls.Clear();
        own.Restart();
        foreach (var batch in shared)
            batch.Whole.Restart();
    }

    public void Send()
    {
        var tick = network.World.Ticks.Tick;
        var hasJoiner = false;
        foreach (var connection in network.Server.Admitted)
            hasJoiner |= connection.Presence.Joining != 0;

        if (hasJoiner)
            HurryAll();

        sharedCount = 0;
        foreach (var connection in network.Server.Admitted)
            SendTo(connection, tick);

        Settle(tick);
        spawned.Clear();
        ownerChanged.Clear();
        despawned.Clear();
        Calls.Clear();
    }

    private void SendTo(Connection connection, uint tick)
    {
        var presence = connection.Presence;
        var batch = SharedFor(presence.Present, tick);
        var joining = presence.Joining;
        presence.Settle();
        var packed = batch.Whole;
        if (joining != 0 || HasOwnCalls(connection))
        {
            packed = own;
            packed.Restart();
            packed.Pack(Compose(batch, joining, presence.Present, connection));
        }

        connection.Follows = packed;
        packet.Clear();
        packet.WriteByte((byte)(packed.Begins ? PacketKind.FirstBatch : PacketKind.Batch));
        packet.WriteUnsigned(tick);
        packet.WriteUnsigned(connection.ConfirmedRecord);
        packet.WriteBytes(packed.Newest);
        connection.Send(packet.Written, Channel.Reliable);
    }

    /// <summary>Writes all items in order, with the objects that are new to one client and the calls that only it gets.</summary>
    private ReadOnlySpan<byte> Compose(SharedBatch batch, uint joining, uint present, Connection? connection)
    {
        body.Clear();
        if (joining != 0)
            WriteEverything(joining);

        body.WriteBytes(batch.State.Written);
        foreach (var call in Calls.Entries)
        {
            if ((call.Group & present) == 0 || (call.To is not null && call.To != connection))
                continue;

            var item = body.BeginItem(BatchItem.Call);
            Calls.Write(body, call);
            body.EndSized(item);
        }

        body.WriteBytes(batch.Despawns.Written);
        return body.Written;
    }

    private void WriteEverything(uint groups)
    {
        foreach (var (id, target) in objects)
        {
            if (id < -1 && (target.Group & groups) != 0)
                body.WriteSpawn(target);
        }

        foreach (var (id, target) in objects)
        {
            if (id >= 0 && (target.Group & groups) != 0)
                body.WriteSpawn(target);
        }
    }

    private SharedBatch SharedFor(uint groups, uint tick)
    {
        for (var i = 0; i < sharedCount; i++)
        {
            if (shared[i].Groups == groups)
                return shared[i];
        }

        if (sharedCount == shared.Count)
            shared.Add(new SharedBatch());

        var batch = shared[sharedCount++];
        batch.Begin(groups);
        foreach (var target in spawned)
        {
            if ((target.Group & groups) != 0)
                batch.State.WriteSpawn(target);
        }

        foreach (var target in ownerChanged)
        {
            if ((target.Group & groups) != 0 && !spawned.Contains(target))
                batch.State.WriteOwner(target);
        }

        foreach (var target in changed)
        {
            if ((target.Group & groups) != 0 && !spawned.Contains(target))
                batch.State.WriteChanges(target, tick);
        }

        foreach (var (id, group) in despawned)
        {
            if ((group & groups) == 0)
                continue;

            var item = batch.Despawns.BeginItem(BatchItem.Despawn);
            batch.Despawns.WriteInt16(id);
            batch.Despawns.EndSized(item);
        }

        foreach (var connection in network.Server.Admitted)
        {
            if (connection.Presence.Present == groups && connection.Follows != batch.Whole)
                batch.Whole.Restart();
        }

        batch.Whole.Pack(Compose(batch, joining: 0, groups, connection: null));
        return batch;
    }

    private bool HasOwnCalls(Connection connection)
    {
        foreach (var call in Calls.Entries)
        {
            if (call.To == connection)
                return true;
        }

        return false;
    }

    private void HurryAll()
    {
        foreach (var target in changed)
        {
            foreach (var component in target.Parts)
            {
                foreach (var value in component.Members.Values)
                    value.Hurry();
            }
        }
    }

    /// <summary>Marks what was sent as unchanged. Values that wait for their send interval stay in the list.</summary>
    private void Settle(uint tick)
    {
        foreach (var target in spawned)
            SettleValues(target, tick, all: true);

        var kept = 0;
        for (var i = 0; i < changed.Count; i++)
        {
            if (SettleValues(changed[i], tick, all: false))
                changed[kept++] = changed[i];
            else
                changed[i].IsNoted = false;
        }

        changed.RemoveRange(kept, changed.Count - kept);
    }

    private static bool SettleValues(NetworkObject target, uint tick, bool all)
    {
        var waits = false;
        foreach (var component in target.Parts)
        {
            if (!component.HasChanges)
                continue;

            component.HasChanges = false;
            foreach (var value in component.Members.Values)
            {
                if (value.IsDue(tick) || (all && value.IsChanged))
                    value.Settle(tick);

                component.HasChanges |= value.IsChanged;
            }

            waits |= component.HasChanges;
        }

        return waits;
    }

    /// <summary>The part of a batch that all clients with the same scenes get.</summary>
    private sealed class SharedBatch
    {
        public uint Groups { get; private set; }

        public ByteWriter State { get; } = new(2048);

        public ByteWriter Despawns { get; } = new(64);

        /// <summary>The whole batch with its calls, for clients that get no items of their own.</summary>
        public PackedStream Whole { get; } = new();

        public void Begin(uint groups)
        {
            Groups = groups;
            State.Clear();
            Despawns.Clear();
        }
    }
}
