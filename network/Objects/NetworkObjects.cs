using System.Diagnostics.CodeAnalysis;
using Borvane.Engine;

namespace Borvane.Network;

/// <summary>The objects that server and clients share: spawns and despawns them, and assigns their ids and owners.</summary>
public sealed class NetworkObjects
{
    private readonly NetworkManager network;

    // In spawn order, in which a leaving client's objects are despawned and a joining client gets all objects.
    private readonly OrderedDictionary<short, NetworkObject> onServer = [];
    private readonly OrderedDictionary<short, NetworkObject> onClient = [];
    private readonly BatchWriter batches;
    private readonly BatchReader reading;
    private readonly PoseBroadcast poses;
    private readonly ClientCalls calls;
    private short lastId = -1;

    internal NetworkObjects(NetworkManager network)
    {
        this.network = network;
        batches = new BatchWriter(network, onServer);
        reading = new BatchReader(network, onClient, onServer);
        poses = new PoseBroadcast(network, onServer, onClient);
        calls = new ClientCalls(network, onServer);
    }

    public IReadOnlyDictionary<short, NetworkObject> Spawned => network.IsServer ? onServer : onClient;

    /// <summary>The client whose call is running; null outside of a call.</summary>
    public Connection? Caller => calls.Caller;

    /// <summary>The newest of this client's input records whose effects the server's state already holds.</summary>
    public uint ConfirmedRecord => reading.ConfirmedRecord;

    /// <summary>On a client: the server's tick of the newest batch.</summary>
    internal uint BatchTick => reading.Tick;

    /// <summary>
    /// Raised on a client before each batch, with the server ticks since the last one. Running timers must be advanced by them, as the
    /// server does not send changes that only come from time passing.
    /// </summary>
    public Pulse<int> Aged => field ??= new(network.World);

    /// <summary>Returns an instance of a network template, from the pool or new, and not yet spawned.</summary>
    public SceneObject Make(Template template, Vector3 position = default, Quaternion? rotation = null) =>
        network.Pool.Retrieve(template, asServer: true, position, rotation);

    /// <summary>
    /// Spawns an object on the server and on all clients that are in its scene. Its start methods run before this returns. It is
    /// sent at the end of the tick, with the values that it has then. Does nothing when no server runs.
    /// </summary>
    public void Spawn(SceneObject spawned, Connection? owner = null)
    {
        var target = spawned.Get<NetworkObject>()
            ?? throw new InvalidOperationException($"'{spawned}' can't be spawned: its template has no NetworkObject.");
        if (!Serves("spawned", spawned, network.Server.State == LocalConnectionState.Started) || target.IsSpawned)
            return;

        target.TemplateIndex = IndexOf(spawned.Template);
        target.Group = network.Scenes.GroupOf(spawned.Scene);
        Begin(target, NextId(), owner);
    }

    /// <summary>Despawns an object on every peer. Does nothing when it isn't spawned.</summary>
    public void Despawn(SceneObject despawned)
    {
        if (despawned.Get<NetworkObject>() is { IsSpawned: true } target && Serves("despawned", despawned, network.IsServer))
            Despawn(target, isDestroyed: false);
    }

    public void GiveOwnership(SceneObject given, Connection? owner)
    {
        if (given.Get<NetworkObject>() is not { IsSpawned: true } target || !Serves("handed over", given, network.IsServer) || target.Owner == owner)
            return;

        target.Owner = owner;
        target.OwnerId = owner?.ClientId ?? -1;
        // The new owner counts its own ticks.
        target.Records?.Reset();
        batches.OwnerChanged(target);
        target.Run(LifeStep.ServerOwnershipChanged);
    }

    /// <summary>Finds an object by the id that a peer sent. False when it doesn't exist here.</summary>
    public bool TryFind(short objectId, [NotNullWhen(true)] out NetworkObject? found) =>
        onClient.TryGetValue(objectId, out found) || onServer.TryGetValue(objectId, out found);

    internal void SpawnInScene(NetworkObject target, short id, uint group)
    {
        target.Group = group;
        Begin(target, id, null);
    }

    internal void Despawn(NetworkObject target, bool isDestroyed)
    {
        if (!target.IsSpawned || target.IsStopping)
            return;

        target.IsStopping = true;
        var wasOnServer = onServer.GetValueOrDefault(target.ObjectId) == target;
        if (target.IsOnClient)
            LeaveClient(target);

        if (wasOnServer)
            target.Run(LifeStep.ServerStopped);

        target.Run(LifeStep.NetworkStopped);
        if (wasOnServer)
        {
            batches.Despawned(target);
            onServer.Remove(target.ObjectId);
        }

        target.ObjectId = -1;
        target.ResetValues();
        target.Owner = null;
        target.OwnerId = -1;
        target.OutlivesOwner = false;
        target.IsStopping = false;
        // Objects of a scene stay there for the next match.
        if (isDestroyed || target.Object.Template is not { } template)
            return;

        if (target.ReturnsToPool)
            network.Pool.Store(target.Object, template, wasOnServer);
        else
            target.Object.Destroy();
    }

    internal void DespawnOwnedBy(Connection connection)
    {
        // A copy, because despawning one object may remove others.
        foreach (var owned in onServer.Values.Where(each => each.Owner == connection && !each.OutlivesOwner).ToArray())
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
            if (onServer.ContainsKey(spawned.ObjectId))
                LeaveClient(spawned);
            else
                Despawn(spawned, isDestroyed: false);
        }

        reading.Clear();
        calls.Clear();
    }

    internal void NoteChanged(NetworkObject changed) => batches.NoteChanged(changed);

    internal CallBuffer CallsFor(NetworkComponent caller, CallKind kind)
    {
        if (kind is CallKind.Server or CallKind.PublicServer)
            return calls.Waiting;

        // Values that wait for their send interval go out with the call, so that it never refers to something that has not arrived.
        foreach (var value in caller.Members.Values)
            value.Hurry();

        return batches.Calls;
    }

    internal void SendAsServer()
    {
        batches.Send();
        poses.Send();
    }

    internal void SendAsClient() => calls.Send();

    internal void ReadCalls(Connection sender, ByteReader reader) => calls.Read(sender, reader);

    /// <summary>Reads an owner's input records. Returns what is wrong with them, or null.</summary>
    internal string? ReadRecords(Connection sender, ByteReader reader)
    {
        if (!onServer.TryGetValue(reader.ReadInt16(), out var target) || target.Owner != sender)
            return reader.Failure;

        target.Records?.ReadRecords(reader);
        return reader.HasFailed ? $"an input record of {target}: {reader.Failure}" : null;
    }

    internal void ReadBatch(ByteReader reader, bool isFirst) => reading.Read(reader, isFirst);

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
        target.Owner = owner;
        target.OwnerId = owner?.ClientId ?? -1;
        onServer[id] = target;
        // The owner must not mistake an input that was confirmed in the previous life for one of this life.
        if (owner is not null && target.Records is not null)
            owner.ConfirmedRecord = 0;

        batches.Spawned(target);
        target.Run(LifeStep.NetworkStarted);
        target.Run(LifeStep.ServerStarted);
        target.Run(LifeStep.ServerOwnershipChanged);
    }

    private void LeaveClient(NetworkObject target)
    {
        target.Run(LifeStep.ClientStopped);
        target.IsOnClient = false;
        onClient.Remove(target.ObjectId);
    }

    private bool Serves(string deed, SceneObject about, bool isServing)
    {
        if (!isServing)
            network.Log.Warning($"'{about}' was not {deed}: no server is running here.", about);

        return isServing;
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
