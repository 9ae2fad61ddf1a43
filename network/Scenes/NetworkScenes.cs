using Borvane.Engine;

namespace Borvane.Network;

/// <summary>Which scenes a load for everybody replaces.</summary>
public enum ReplaceScenes
{
    None,

    /// <summary>Those that the network loaded.</summary>
    Online,

    /// <summary>All of them, on the server alone: it happens just before everybody leaves.</summary>
    All,
}

/// <summary>How the game loads scenes for the network.</summary>
public interface ISceneProcessor
{
    /// <summary>Loads a scene, makes it the active one and then calls back; at once when it is loaded already.</summary>
    void Load(string scene, SceneLoadMode mode, Action loaded);

    void Unload(string scene);
}

/// <summary>The scenes that the server loads for everybody, and who is in them.</summary>
public sealed class NetworkScenes
{
    private const int MostScenes = 31;
    private const int ObjectsInScene = 1024;

    private readonly NetworkManager network;
    private readonly List<string?> scenes = [];
    private readonly HashSet<string> limited = [];
    private readonly Dictionary<short, NetworkObject> sceneObjects = [];
    private readonly ByteWriter writer = new(128);

    internal NetworkScenes(NetworkManager network)
    {
        this.network = network;
        network.Client.Register<SceneOrder>(Follow);
    }

    /// <summary>Raised on each side when scenes have been loaded; names them.</summary>
    public event Action<IReadOnlyList<string>>? LoadEnded;

    /// <summary>Raised on the server when a client has entered a scene (true) or left it.</summary>
    public event Action<string, Connection, bool>? PresenceChanged;

    public ISceneProcessor? Processor { get; set; }

    /// <summary>On the server: loads a scene for everybody, now and later.</summary>
    public void LoadForAll(string scene, ReplaceScenes replace)
    {
        var name = Path.GetFileNameWithoutExtension(scene);
        if (scenes.Contains(name))
        {
            LoadEnded?.Invoke([name]);
            return;
        }

        var old = replace == ReplaceScenes.None ? [] : scenes.OfType<string>().ToArray();
        foreach (var each in old)
            Forget(each);

        var mode = replace == ReplaceScenes.All ? SceneLoadMode.Single : SceneLoadMode.Additive;
        Load(name, mode, () =>
        {
            foreach (var each in old)
                Unload(each);

            if (replace != ReplaceScenes.All)
                Open(name, old, network.Server.Admitted);

            LoadEnded?.Invoke([name]);
        });
    }

    /// <summary>On the server: loads a scene for some clients, beside those that they have. Who comes later does not get it.</summary>
    public void LoadFor(IReadOnlyList<Connection> connections, string scene)
    {
        var name = Path.GetFileNameWithoutExtension(scene);
        if (scenes.Contains(name))
        {
            foreach (var connection in connections)
                network.Server.Send(connection, new SceneOrder(name, [], scenes.IndexOf(name)));

            LoadEnded?.Invoke([name]);
            return;
        }

        Load(name, SceneLoadMode.Additive, () =>
        {
            limited.Add(name);
            Open(name, [], connections);
            LoadEnded?.Invoke([name]);
        });
    }

    internal uint GroupOf(Scene? scene)
    {
        var index = scene is null ? -1 : scenes.IndexOf(scene.Name);
        return index < 0 ? 1 : 2u << index;
    }

    /// <summary>Tells a new client which scenes to load; their objects follow when it has them.</summary>
    internal void Welcome(Connection connection)
    {
        for (var i = 0; i < scenes.Count; i++)
        {
            if (scenes[i] is { } scene && !limited.Contains(scene))
                network.Server.Send(connection, new SceneOrder(scene, [], i));
        }
    }

    internal void Leave(Connection connection)
    {
        for (var i = 0; i < scenes.Count; i++)
        {
            if (scenes[i] is { } scene && ((connection.Groups | connection.JoiningGroups) & (2u << i)) != 0)
                PresenceChanged?.Invoke(scene, connection, false);
        }
    }

    internal string? ReadReady(Connection connection, ByteReader reader)
    {
        var name = reader.ReadText();
        var index = name is null ? -1 : scenes.IndexOf(name);
        // A scene that has gone meanwhile is no fault of the client's.
        if (index < 0 || ((connection.Groups | connection.JoiningGroups) & (2u << index)) != 0)
            return reader.Failure;

        connection.JoiningGroups |= 2u << index;
        PresenceChanged?.Invoke(name!, connection, true);
        return null;
    }

    internal NetworkObject? FindSceneObject(short id) => sceneObjects.GetValueOrDefault(id);

    internal void Clear()
    {
        scenes.Clear();
        limited.Clear();
        sceneObjects.Clear();
    }

    /// <summary>After the first frame of its objects the scene goes out, and they begin their network lives.</summary>
    private void Open(string name, string[] old, IReadOnlyList<Connection> connections)
    {
        var index = scenes.IndexOf(null);
        if (index < 0)
            index = scenes.Count;

        if (index >= MostScenes)
            throw new InvalidOperationException($"More than {MostScenes} networked scenes at once.");

        Remember(name, index);
        foreach (var (id, target) in Number(name, index))
            network.Objects.SpawnInScene(target, id, 2u << index);

        foreach (var connection in connections)
            network.Server.Send(connection, new SceneOrder(name, old, index));
    }

    private void Follow(SceneOrder order)
    {
        // A host has loaded it as the server.
        if (network.IsServer)
        {
            Report(order.Scene);
            return;
        }

        foreach (var old in order.Replaced)
        {
            Forget(old);
            Unload(old);
        }

        Load(order.Scene, SceneLoadMode.Additive, () =>
        {
            if (!network.IsClient)
                return;

            Remember(order.Scene, order.Index);
            Number(order.Scene, order.Index);
            LoadEnded?.Invoke([order.Scene]);
            Report(order.Scene);
        });
    }

    private void Report(string scene)
    {
        writer.Clear();
        writer.WriteByte((byte)PacketKind.SceneReady);
        writer.WriteText(scene);
        network.Client.Connection?.Send(writer.Written, Channel.Reliable);
    }

    /// <summary>Gives the scene's own objects their numbers, the same on every peer.</summary>
    private List<(short Id, NetworkObject Object)> Number(string name, int index)
    {
        var numbered = new List<(short, NetworkObject)>();
        var found = new List<NetworkObject>();
        foreach (var root in network.World.Scenes.Find(name)?.Objects ?? [])
            root.CollectInChildren(found);

        foreach (var target in found)
        {
            if (target.IsSpawned || target.Object.Template is not null)
                continue;

            var id = (short)(-2 - index * ObjectsInScene - numbered.Count);
            sceneObjects[id] = target;
            numbered.Add((id, target));
        }

        return numbered;
    }

    private void Remember(string name, int index)
    {
        while (scenes.Count <= index)
            scenes.Add(null);

        scenes[index] = name;
    }

    private void Forget(string name)
    {
        var index = scenes.IndexOf(name);
        if (index < 0)
            return;

        scenes[index] = null;
        limited.Remove(name);
        foreach (var connection in network.Server.Admitted)
        {
            if ((connection.Groups & (2u << index)) == 0)
                continue;

            connection.Groups &= ~(2u << index);
            PresenceChanged?.Invoke(name, connection, false);
        }
    }

    private void Load(string name, SceneLoadMode mode, Action loaded)
    {
        if (Processor is { } processor)
        {
            processor.Load(name, mode, loaded);
            return;
        }

        var world = network.World;
        if (world.Scenes.IsLoaded(name))
        {
            loaded();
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
            // Its objects have their first frame before the network begins with them.
            world.Post(loaded);
        };
    }

    private void Unload(string name)
    {
        if (Processor is { } processor)
            processor.Unload(name);
        else if (network.World.Scenes.IsLoaded(name))
            network.World.Scenes.Unload(name);
    }
}
