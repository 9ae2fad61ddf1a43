using Borvane.Engine;

namespace Borvane.Network;

/// <summary>Which scenes are unloaded when one is loaded for all clients.</summary>
public enum ReplaceScenes
{
    None,

    /// <summary>The scenes that were loaded for all or some clients.</summary>
    Online,

    /// <summary>All scenes, but only on the server: for the moment before all clients leave.</summary>
    All,
}

/// <summary>The scenes that the server loads for its clients, and which clients are in them.</summary>
public sealed class NetworkScenes
{
    internal const int MostScenes = 31;
    private const int MostObjects = 1024;

    private readonly NetworkManager network;
    private readonly string?[] scenes = new string?[MostScenes];
    private readonly HashSet<string> limited = [];
    private readonly Dictionary<short, NetworkObject> sceneObjects = [];
    private readonly Queue<SceneOrder> orders = new();
    private readonly ByteWriter writer = new(128);
    private int lastPlace = -1;
    private int match;

    internal NetworkScenes(NetworkManager network)
    {
        this.network = network;
        network.Client.Register<SceneOrder>(Follow);
    }

    /// <summary>Raised on server and clients when scenes have been loaded, with their names.</summary>
    public event Action<IReadOnlyList<string>>? LoadEnded;

    /// <summary>Raised on the server when a client has entered a scene (true) or left it.</summary>
    public event Action<string, Connection, bool>? PresenceChanged;

    public ISceneProcessor? Processor { get; set; }

    /// <summary>On the server: loads a scene for all clients, including those that join later.</summary>
    public void LoadForAll(string scene, ReplaceScenes replace)
    {
        var name = Path.GetFileNameWithoutExtension(scene);
        if (!Serves(name))
            return;

        if (PlaceOf(name) >= 0)
        {
            limited.Remove(name);
            Tell(network.Server.Admitted, name, []);
            EndLoad(name);
            return;
        }

        var old = replace == ReplaceScenes.None ? [] : scenes.OfType<string>().ToArray();
        foreach (var each in old)
            Forget(each);

        Load(name, replace == ReplaceScenes.All ? SceneLoadMode.Single : SceneLoadMode.Additive, isOver =>
        {
            foreach (var each in old)
                Unload(each);

            if (replace != ReplaceScenes.All && !isOver)
            {
                Open(name);
                Tell(network.Server.Admitted, name, old);
            }

            EndLoad(name);
        });
    }

    /// <summary>On the server: loads an additional scene for some clients. Clients that join later don't get it.</summary>
    public void LoadFor(IReadOnlyList<Connection> connections, string scene)
    {
        var name = Path.GetFileNameWithoutExtension(scene);
        if (!Serves(name))
            return;

        if (PlaceOf(name) >= 0)
        {
            Tell(connections, name, []);
            EndLoad(name);
            return;
        }

        Load(name, SceneLoadMode.Additive, isOver =>
        {
            if (!isOver)
            {
                limited.Add(name);
                Open(name);
                Tell(connections, name, []);
            }

            EndLoad(name);
        });
    }

    internal uint GroupOf(Scene? scene) => scene is not null && PlaceOf(scene.Name) is >= 0 and var place ? Group(place) : 1;

    /// <summary>Tells a new client which scenes to load. It gets their objects once it has loaded them.</summary>
    internal void Welcome(Connection connection)
    {
        foreach (var scene in scenes)
        {
            if (scene is not null && !limited.Contains(scene))
                Tell([connection], scene, []);
        }
    }

    internal void Leave(Connection connection)
    {
        for (var place = 0; place < MostScenes; place++)
        {
            if (scenes[place] is { } scene && connection.Presence.Leave(Group(place)))
                ChangePresence(scene, connection, false);
        }
    }

    /// <summary>A client has loaded a scene. Ignored if it was not told to, or if the scene has been unloaded since.</summary>
    internal void ReadReady(Connection connection, ByteReader reader)
    {
        var place = reader.ReadByte();
        if (place < MostScenes && scenes[place] is { } name && connection.Presence.Join(Group(place)))
            ChangePresence(name, connection, true);
    }

    internal NetworkObject? FindSceneObject(short id) => sceneObjects.GetValueOrDefault(id);

    internal void Clear()
    {
        Array.Clear(scenes);
        limited.Clear();
        sceneObjects.Clear();
        orders.Clear();
        lastPlace = -1;
        match++;
    }

    private static uint Group(int place) => 2u << place;

    private int PlaceOf(string name) => Array.IndexOf(scenes, name);

    private bool Serves(string name)
    {
        if (!network.IsServer)
            network.Log.Warning($"Scene '{name}' was not loaded for clients: no server is running here.", network);

        return network.IsServer;
    }

    /// <summary>Begins the network lives of a scene's objects, which have had their first frame by then.</summary>
    private void Open(string name)
    {
        var place = NextPlace();
        scenes[place] = name;
        foreach (var (id, target) in Number(name, place))
            network.Objects.SpawnInScene(target, id, Group(place));
    }

    /// <summary>Uses the indices in turn, because objects of the scene that was just unloaded may still be despawning.</summary>
    private int NextPlace()
    {
        for (var tries = 0; tries < MostScenes; tries++)
        {
            lastPlace = (lastPlace + 1) % MostScenes;
            if (scenes[lastPlace] is null)
                return lastPlace;
        }

        throw new InvalidOperationException($"More than {MostScenes} networked scenes are loaded at once.");
    }

    private void Tell(IReadOnlyList<Connection> connections, string name, string[] replaced)
    {
        var place = PlaceOf(name);
        foreach (var connection in connections)
        {
            if (connection.Presence.Invite(Group(place)))
                network.Server.Send(connection, new SceneOrder(name, replaced, place));
        }
    }

    private void Follow(SceneOrder order)
    {
        // A host has loaded it as the server.
        if (network.IsServer)
        {
            Report(order.Place);
            return;
        }

        orders.Enqueue(order);
        if (orders.Count == 1)
            Obey(order);
    }

    /// <summary>Runs one order at a time, because the next one may replace the scene that this one is still loading.</summary>
    private void Obey(SceneOrder order)
    {
        foreach (var old in order.Replaced)
        {
            // Other scenes are the client's own.
            if (PlaceOf(old) < 0)
                continue;

            Forget(old);
            Unload(old);
        }

        Load(order.Scene, SceneLoadMode.Additive, isOver =>
        {
            if (isOver)
                return;

            scenes[order.Place] = order.Scene;
            Number(order.Scene, order.Place);
            EndLoad(order.Scene);
            Report(order.Place);
            orders.Dequeue();
            if (orders.TryPeek(out var next))
                Obey(next);
        });
    }

    /// <summary>Reports the scene by its index, because one of the same name may have been unloaded and loaded again.</summary>
    private void Report(int place)
    {
        writer.Clear();
        writer.WriteByte((byte)PacketKind.SceneReady);
        writer.WriteByte((byte)place);
        network.Client.Connection?.Send(writer.Written, Channel.Reliable);
    }

    /// <summary>Gives the scene's own objects their ids, the same on every peer.</summary>
    private List<(short Id, NetworkObject Object)> Number(string name, int place)
    {
        var numbered = new List<(short, NetworkObject)>();
        var found = new List<NetworkObject>();
        foreach (var root in network.World.Scenes.Find(name)?.Objects ?? [])
            root.CollectInChildren(found);

        foreach (var target in found)
        {
            if (target.IsSpawned || target.Object.Template is not null)
                continue;

            if (numbered.Count == MostObjects)
                throw new InvalidOperationException($"Scene '{name}' has more than {MostObjects} network objects.");

            var id = (short)(-2 - place * MostObjects - numbered.Count);
            sceneObjects[id] = target;
            numbered.Add((id, target));
        }

        return numbered;
    }

    private void Forget(string name)
    {
        var place = PlaceOf(name);
        if (place < 0)
            return;

        scenes[place] = null;
        limited.Remove(name);
        foreach (var connection in network.Server.Admitted.ToArray())
        {
            if (connection.Presence.Leave(Group(place)))
                ChangePresence(name, connection, false);
        }
    }

    /// <summary>Loads a scene. The callback gets true when the match for which it was loaded has ended in the meantime.</summary>
    private void Load(string name, SceneLoadMode mode, Action<bool> loaded)
    {
        var begun = match;
        if (Processor is { } processor)
        {
            processor.Load(name, mode, End);
            return;
        }

        var world = network.World;
        if (world.Scenes.IsLoaded(name))
        {
            End();
            return;
        }

        world.Scenes.Load(name, mode).Completed += load =>
        {
            if (load.Error is { } error)
            {
                network.Log.Exception(error, network);
                return;
            }

            world.Scenes.Active = world.Scenes.Find(name)!;
            // Its objects have their first frame before their network lives begin.
            world.Post(End);
        };

        void End() => loaded(match != begun);
    }

    private void EndLoad(string name) => network.Log.Tell(LoadEnded, ended => ended([name]));

    private void ChangePresence(string scene, Connection connection, bool isThere) =>
        network.Log.Tell(PresenceChanged, changed => changed(scene, connection, isThere));

    private void Unload(string name)
    {
        if (Processor is { } processor)
            processor.Unload(name);
        else if (network.World.Scenes.IsLoaded(name))
            network.World.Scenes.Unload(name);
    }
}
