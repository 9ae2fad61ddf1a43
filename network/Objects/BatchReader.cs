namespace Borvane.Network;

/// <summary>
/// Applies the server's batches on a client. An item that can't be read is logged and skipped, but after many of them the rest of the
/// batch is dropped.
/// </summary>
internal sealed class BatchReader(
    NetworkManager network,
    OrderedDictionary<short, NetworkObject> onClient,
    OrderedDictionary<short, NetworkObject> onServer)
{
    /// <summary>
    /// Invalid items and values after which the rest of a batch is dropped. A hostile server can pack millions into a small batch, and
    /// logging them would freeze the client.
    /// </summary>
    private const int MostFaults = 100;

    private readonly List<(NetworkObject Object, int Position, int Length)> made = [];
    private readonly UnpackedStream stream = new();
    private int faults;

    /// <summary>The server's tick of the newest batch.</summary>
    public uint Tick { get; private set; }

    public uint ConfirmedRecord { get; private set; }

    public void Clear()
    {
        ConfirmedRecord = 0;
        Tick = 0;
        made.Clear();
        stream.Restart();
    }

    /// <param name="isFirst">Whether the batch begins a new compressed stream.</param>
    public void Read(ByteReader reader, bool isFirst)
    {
        if (isFirst)
            stream.Restart();

        var tick = reader.ReadUInt32();
        network.Time.Heard(tick);
        if (Tick != 0)
            network.Objects.Aged.Raise((int)(tick - Tick));

        Tick = tick;
        ConfirmedRecord = reader.ReadUInt32();
        reader.Unpack(stream);
        faults = 0;
        // An item may end the connection.
        while (reader.Remaining > 0 && faults < MostFaults && network.IsClient)
        {
            var kind = (BatchItem)reader.ReadByte();
            if (kind != BatchItem.Spawn)
                StartMade(reader);

            var outer = reader.BeginSized();
            if (!reader.HasFailed)
                ReadItem(reader, kind);

            if (reader.HasFailed)
                LeaveOut($"Ignored an item of the server's batch: {reader.Failure} ({kind})", network);

            reader.EndSized(outer);
        }

        StartMade(reader);
    }

    private void ReadItem(ByteReader reader, BatchItem kind)
    {
        var id = reader.ReadInt16();
        if (kind == BatchItem.Spawn)
        {
            Make(reader, id);
            return;
        }

        // The object may have been despawned already.
        if (!onClient.TryGetValue(id, out var target))
            return;

        switch (kind)
        {
            case BatchItem.Owner:
                target.OwnerId = reader.ReadInt32();
                target.Records?.Reset();
                target.Run(LifeStep.ClientOwnershipChanged);
                break;
            case BatchItem.Values:
                ReadValues(reader, target);
                break;
            case BatchItem.Call:
                RunCall(reader, target);
                break;
            case BatchItem.Despawn:
                network.Objects.Despawn(target, isDestroyed: false);
                break;
            default:
                reader.Fail($"unknown item kind {(byte)kind}");
                break;
        }
    }

    /// <summary>Creates or finds an object. Values are read once all new ones exist, as they may refer to each other.</summary>
    private void Make(ByteReader reader, short id)
    {
        var owner = reader.ReadInt32();
        var target = id < -1 ? FindInScene(reader, id) : MakeFrom(reader, id);
        if (target is null)
            return;

        target.Network = network;
        target.ObjectId = id;
        target.OwnerId = owner;
        target.IsOnClient = true;
        onClient[id] = target;
        made.Add((target, reader.Position, reader.Remaining));
    }

    private NetworkObject? FindInScene(ByteReader reader, short id)
    {
        var placed = network.IsServer ? onServer.GetValueOrDefault(id) : network.Scenes.FindSceneObject(id);
        if (placed is null)
            reader.Fail($"there is no object {id} in the scene");

        return placed;
    }

    private NetworkObject? MakeFrom(ByteReader reader, short id)
    {
        var template = reader.ReadInt32Unsigned();
        var position = reader.ReadVector3();
        var rotation = reader.ReadRotation();
        if ((uint)template >= (uint)network.Templates.Count)
            reader.Fail($"unknown template {template}, there are {network.Templates.Count}");

        if (reader.HasFailed)
            return null;

        // On a host the object exists already. If it is gone by now, the client side never sees it.
        return network.IsServer
            ? onServer.GetValueOrDefault(id)
            : network.Pool.Retrieve(network.Templates[template], asServer: false, position, rotation).Get<NetworkObject>();
    }

    private void StartMade(ByteReader reader)
    {
        if (made.Count == 0)
            return;

        var here = reader.Mark();
        for (var i = 0; i < made.Count; i++)
        {
            var (target, position, length) = made[i];
            reader.Narrow(position, length);
            ReadValues(reader, target);
        }

        reader.Return(here);
        for (var i = 0; i < made.Count; i++)
        {
            var target = made[i].Object;
            // On a host, the server has run this step already.
            if (!network.IsServer)
                target.Run(LifeStep.NetworkStarted);

            target.Run(LifeStep.ClientStarted);
            target.Run(LifeStep.ClientOwnershipChanged);
        }

        made.Clear();
    }

    private void ReadValues(ByteReader reader, NetworkObject target)
    {
        var apply = !network.IsServer;
        while (reader.Remaining > 0 && faults < MostFaults)
        {
            var component = reader.ReadByte();
            var index = reader.ReadByte();
            var outer = reader.BeginSized();
            if (!reader.HasFailed && component < target.Parts.Count && index < target.Parts[component].Members.Values.Count)
                ReadValue(reader, target.Parts[component], index, apply);

            if (reader.HasFailed)
                LeaveOut($"Ignored value {index} of component {component} of {target}: {reader.Failure}", target);

            reader.EndSized(outer);
        }
    }

    private void ReadValue(ByteReader reader, NetworkComponent component, int index, bool apply)
    {
        try
        {
            component.Members.Values[index].Read(reader, apply);
        }
        catch (Exception error)
        {
            // Thrown by a listener: the value itself was read.
            network.Log.Exception(error, component);
        }
    }

    private void LeaveOut(string what, object about)
    {
        faults++;
        network.Log.Warning(what, about);
    }

    private void RunCall(ByteReader reader, NetworkObject target)
    {
        var component = reader.ReadByte();
        var call = reader.ReadByte();
        if (component >= target.Parts.Count || call >= target.Parts[component].Members.Calls.Count)
        {
            reader.Fail($"unknown call {call} of component {component} of {target}");
            return;
        }

        try
        {
            target.Parts[component].Members.Calls[call].Body!(reader);
        }
        catch (Exception error)
        {
            network.Log.Exception(error, target.Parts[component]);
        }
    }
}
