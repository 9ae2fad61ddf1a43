using System.Diagnostics.CodeAnalysis;
using Borvane.Engine;

namespace Borvane.Network;

/// <summary>The objects that server and clients share: their numbers, their owners, their lives.</summary>
public sealed class NetworkObjects
{
    private readonly NetworkManager network;
    private readonly Dictionary<short, NetworkObject> onServer = [];
    private readonly Dictionary<short, NetworkObject> onClient = [];
    private readonly BatchWriter batches;
    private readonly BatchReader reading;
    private readonly PoseRoad poses;
    private readonly CallBuffer calls = new();
    private short lastId = -1;

    internal NetworkObjects(NetworkManager network)
    {
        this.network = network;
        batches = new BatchWriter(network, onServer);
        reading = new BatchReader(network, onClient, onServer);
        poses = new PoseRoad(network, onServer, onClient);
    }

    public IReadOnlyDictionary<short, NetworkObject> Spawned => network.IsServer ? onServer : onClient;

    /// <summary>The client whose call runs now; none outside one.</summary>
    public Connection? Caller { get; private set; }

    /// <summary>The newest of this client's input records whose effects the server's state already holds.</summary>
    public uint ConfirmedRecord => reading.ConfirmedRecord;

    /// <summary>
    /// On a client, before each batch of the server: the ticks that passed since the last one. Whoever holds running timers
    /// moves them on by so much, since the server does not send what time alone explains.
    /// </summary>
    public event Action<int> Aged
    {
        add => reading.Aged += value;
        remove => reading.Aged -= value;
    }

    /// <summary>An instance of a network template, from the pool or built, not yet spawned.</summary>
    public SceneObject Make(Template template, Vector3 position = default, Quaternion? rotation = null) =>
        network.Pool.Retrieve(template, asServer: true, position, rotation);

    /// <summary>
    /// Makes an object known to all clients. Its start runs before this returns; it goes out at the end of the tick with the
    /// values that it has then. Without a started server it stays unspawned.
    /// </summary>
    public void Spawn(SceneObject spawned, Connection? owner = null)
    {
        var target = spawned.Get<NetworkObject>()
            ?? throw new InvalidOperationException($"'{spawned}' can't be spawned: its template has no NetworkObject.");
        if (network.Server.State != LocalConnectionState.Started)
        {
            network.Log.Warning($"'{spawned}' was not spawned: no server runs here.", spawned);
            return;
        }

        if (target.IsSpawned)
            return;

        target.TemplateIndex = IndexOf(spawned.Template);
        target.Group = network.Scenes.GroupOf(spawned.Scene);
        Begin(target, NextId(), owner);
    }

    /// <summary>Ends an object's life on every peer. A second time does nothing.</summary>
    public void Despawn(SceneObject despawned)
    {
        if (despawned.Get<NetworkObject>() is { IsSpawned: true } target)
            Despawn(target, isDestroyed: false);
    }

    public void GiveOwnership(SceneObject given, Connection? owner)
    {
        if (given.Get<NetworkObject>() is not { IsSpawned: true } target || !network.IsServer || target.Owner == owner)
            return;

        (target.Owner, target.OwnerId) = (owner, owner?.ClientId ?? -1);
        batches.OwnerChanged(target);
        target.Run(LifeStep.ServerOwnershipChanged);
    }

    /// <summary>The component that a peer named; none when it is not here.</summary>
    public bool TryFind(short objectId, [NotNullWhen(true)] out NetworkObject? found) =>
        onClient.TryGetValue(objectId, out found) || onServer.TryGetValue(objectId, out found);

    internal void SpawnInScene(NetworkObject target, short id, uint group)
    {
        target.Group = group;
        Begin(target, id, null);
    }

    internal void Despawn(NetworkObject target, bool isDestroyed)
    {
        if (!target.IsSpawned)
            return;

        var wasOnServer = onServer.ContainsKey(target.ObjectId) && onServer[target.ObjectId] == target;
        if (target.IsOnClient)
        {
            target.Run(LifeStep.ClientStopped);
            target.IsOnClient = false;
            onClient.Remove(target.ObjectId);
        }

        if (wasOnServer)
        {
            target.Run(LifeStep.ServerStopped);
            batches.Despawned(target);
            onServer.Remove(target.ObjectId);
        }

        target.Run(LifeStep.NetworkStopped);
        target.ObjectId = -1;
        target.ResetValues();
        (target.Owner, target.OwnerId) = (null, -1);
        // What stands in a scene stays there for the next match.
        if (isDestroyed || target.Object.Template is not { } template)
            return;

        if (target.ReturnsToPool)
            network.Pool.Store(target.Object, template, wasOnServer);
        else
            target.Object.Destroy();
    }

    internal void DespawnOwnedBy(Connection connection)
    {
        // In the order of their spawn, and over a copy: the first one's end removes others.
        foreach (var owned in onServer.Values.Where(each => each.Owner == connection).ToArray())
            Despawn(owned, isDestroyed: false);
    }

    internal void StopServer()
    {
        foreach (var spawned in onServer.Values.ToArray())
            Despawn(spawned, isDestroyed: false);

        batches.Clear();
        lastId = -1;
    }

    internal void StopClient()
    {
        foreach (var spawned in onClient.Values.ToArray())
        {
            if (!onServer.ContainsKey(spawned.ObjectId))
            {
                Despawn(spawned, isDestroyed: false);
                continue;
            }

            spawned.Run(LifeStep.ClientStopped);
            spawned.IsOnClient = false;
        }

        onClient.Clear();
        reading.Clear();
        calls.Clear();
    }

    internal void NoteChanged(NetworkObject changed) => batches.NoteChanged(changed);

    internal ByteWriter BeginCall(NetworkObject target, int component, int call, CallKind kind, Connection? to)
    {
        if (kind is CallKind.Server or CallKind.PublicServer)
            return calls.Begin(target, component, call, null);

        // What its values hold back goes along: nobody is told to use what is not there yet.
        foreach (var value in target.Components[component].Members.Values)
            value.Hurry();

        return batches.Calls.Begin(target, component, call, to);
    }

    internal void EndCall(ByteWriter writer)
    {
        if (!calls.End(writer))
            batches.Calls.End(writer);
    }

    internal void SendAsServer()
    {
        batches.Send();
        poses.Send();
    }

    internal void SendAsClient()
    {
        if (network.Client.Connection is not { IsAuthenticated: true } connection || calls.Count == 0)
            return;

        connection.Send(calls.Packet(PacketKind.Calls), Channel.Reliable);
        calls.Clear();
    }

    internal string? ReadCalls(Connection sender, ByteReader reader)
    {
        string? fault = null;
        for (var count = 0; reader.Remaining > 0; count++)
        {
            if (count > CallBuffer.MostFromClient)
                return "too many calls at once";

            var outer = reader.BeginSized();
            if (!reader.HasFailed)
                RunCall(sender, reader);

            fault ??= reader.Failure;
            reader.EndSized(outer);
        }

        return fault;
    }

    internal string? ReadRecords(Connection sender, ByteReader reader)
    {
        var id = reader.ReadInt16();
        if (!onServer.TryGetValue(id, out var target) || target.Owner != sender || target.Records is not { } road)
            return reader.Failure;

        road.ReadRecords(reader, network.World.Ticks.Tick);
        return reader.Failure;
    }

    internal void ReadBatch(ByteReader reader) => reading.Read(reader);

    internal void ReadPoses(ByteReader reader) => poses.Read(reader);

    internal void ReadCorrection(ByteReader reader)
    {
        if (onClient.TryGetValue(reader.ReadInt16(), out var target))
            target.Records?.ReadCorrection(reader);
    }

    internal void ShowPoses() => poses.Show();

    private void Begin(NetworkObject target, short id, Connection? owner)
    {
        target.Network = network;
        target.ObjectId = id;
        (target.Owner, target.OwnerId) = (owner, owner?.ClientId ?? -1);
        onServer[id] = target;
        batches.Spawned(target);
        target.Run(LifeStep.NetworkStarted);
        target.Run(LifeStep.ServerStarted);
        target.Run(LifeStep.ServerOwnershipChanged);
    }

    private void RunCall(Connection sender, ByteReader reader)
    {
        var (id, component, call) = (reader.ReadInt16(), reader.ReadByte(), reader.ReadByte());
        if (reader.HasFailed || !onServer.TryGetValue(id, out var target))
            return;

        if (component >= target.Components.Count || call >= target.Components[component].Members.Calls.Count)
        {
            reader.Fail($"call {call} of component {component} of {target}");
            return;
        }

        var called = target.Components[component].Members.Calls[call];
        if (called.Kind == CallKind.PublicServer || (called.Kind == CallKind.Server && target.Owner == sender))
            RunBody(called, target, sender, reader);
    }

    private void RunBody(NetworkCall called, NetworkObject target, Connection sender, ByteReader reader)
    {
        Caller = sender;
        try
        {
            called.Body!(reader);
        }
        catch (Exception error)
        {
            network.Log.Exception(error, target);
        }

        Caller = null;
    }

    private int IndexOf(Template? template)
    {
        for (var i = 0; i < network.Templates.Count; i++)
        {
            if (network.Templates[i] == template)
                return i;
        }

        throw new InvalidOperationException($"Template '{template}' can't be spawned: add it to the network's templates.");
    }

    private short NextId()
    {
        do
            lastId = lastId == short.MaxValue ? (short)0 : (short)(lastId + 1);
        while (onServer.ContainsKey(lastId));

        return lastId;
    }
}
