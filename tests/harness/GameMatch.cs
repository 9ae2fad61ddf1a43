using Borvane.Client.Flow;
using Borvane.Client.Flow.State;
using Borvane.Client.Heroes;
using Borvane.Client.Match.Entrance;
using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Game.Match.Maps;
using Borvane.Network;
using Borvane.Protocol.Matchmaking;
using WQZ;

namespace Borvane.Tests;

/// <summary>The real game in one process: a match server, and clients that go through their whole start.</summary>
public sealed class GameMatch : LinkedWorlds
{
    /// <summary>The key with which the server authenticates at a backend.</summary>
    public const string AdminKey = "the-servers-own-key";

    private const int Port = 7770;

    private readonly List<World> clients = [];
    private readonly bool isSeen;
    private readonly SoundLibrary sounds;

    /// <param name="tap">Wraps the transport of the server.</param>
    /// <param name="isDebugged">Whether the server accepts debug commands.</param>
    /// <param name="sounds">The sounds of the clients, such as <see cref="SoundRecorder.Sounds"/>; by default none.</param>
    public GameMatch(
        int clients = 1,
        LinkConditions? conditions = null,
        int bots = 0,
        bool isSeen = false,
        Func<Transport, Transport>? tap = null,
        bool isDebugged = false,
        SoundLibrary? sounds = null)
        : base(conditions)
    {
        this.isSeen = isSeen;
        this.sounds = sounds ?? SoundLibrary.None;
        Server = Add(ServerOptions(bots, isDebugged ? [ServerDebugging.Argument] : []));
        var transports = Transports;
        if (tap is not null)
            transports.Listening = () => [tap(transports.Datagram())];

        BeginServer(Server, transports);
        RunUntil(() => StateOf(Server) == ServerMatchState.InGame);
        for (var i = 0; i < clients; i++)
            AddClient();

        RunUntil(() => this.clients.TrueForAll(client => StateOf(client) == ServerMatchState.InGame));
    }

    public World Server { get; }

    public IReadOnlyList<World> Clients => clients;

    public static ServerMatchState StateOf(World world) => world.Run(() => ServiceLocator.Resolve<MatchSessionModel>().MatchState.Value);

    public static WorldOptions ServerOptions(int bots = 0, params string[] arguments) => Options(
        GameContent.Server, OpenMatch.ScenesFor(bots), hasGraphics: false, ["-server.port.override", $"{Port}", .. arguments]);

    /// <summary>Starts a match server in a world. It listens on its transport once the world is stepped.</summary>
    /// <param name="surround">Registers services that replace those of the offline game.</param>
    public static void BeginServer(World server, TransportSet transports, Action? surround = null) => server.Run(() =>
    {
        MixedServiceBootStrap.Init();
        surround?.Invoke();
        ServerServiceBootStrap.Init(AdminKey);
        Begin(transports);
    });

    /// <summary>Starts a client in a world. It joins the server's match once the world is stepped.</summary>
    public static void BeginClient(World client, TransportSet transports, ServerAddress server) => client.Run(() =>
    {
        MixedServiceBootStrap.Init();
        ClientModelServiceBootStrap.Initialize();
        ServiceLocator.Register<IClientStateMachine>(new MatchPhase());
        StarterLoadOut.Choose(World.Current.Assets.Get<ItemRepository>("items").Values.OfType<CharacterItemData>().First());
        ServiceLocator.Register(new ConnectionOptions { Server = server });
        Begin(transports);
    });

    public World AddClient(IReadOnlyList<SceneTemplate>? scenes = null)
    {
        var client = Add(Options(GameContent.All, scenes ?? StraightIntoMatch.Fights, isSeen) with { Sounds = sounds });
        clients.Add(client);
        BeginClient(client, Transports, new("server", Port));
        return client;
    }

    /// <summary>Spawns the character of a client, and waits until the client has it.</summary>
    public PlayerEntity Play(int client, string hero = "") => Play(client, Server.Run(() => OpenMatch.NewLoadOut(hero)));

    /// <inheritdoc cref="Play(int, string)"/>
    public PlayerEntity Play(int client, PlayerLoadOutData loadOut)
    {
        var world = clients[client];
        RunUntil(() => world.Run(() => NetworkManager.Instance?.Client.ClientId) is { } id && Server.Run(() => OpenMatch.TrySpawnPlayer(id, loadOut)));
        RunUntil(() => world.Run(() => ServiceLocator.Resolve<PlayerManager>().PlayerEntity.Value) is not null);
        return world.Run(() => ServiceLocator.Resolve<PlayerManager>().PlayerEntity.Value!);
    }

    /// <summary>Returns the same character on the server.</summary>
    public PlayerEntity OnServer(PlayerEntity character) => Find(Server, character);

    /// <summary>Returns the same character on another client.</summary>
    public PlayerEntity On(int client, PlayerEntity character) => Find(clients[client], character);

    /// <summary>Teleports a character on the server.</summary>
    public void Place(PlayerEntity character, Vector3 position) => Server.Run(() => OnServer(character).Object.Position = position);

    /// <summary>Returns the position of the first map piece of a type.</summary>
    public Vector3 MiddleOf<T>()
        where T : MapPiece
    {
        var place = Server.Assets.Get<MapData>(MapScene.Village.Name).Pieces.OfType<T>().First().At;
        return new(place.X, 0, place.Y);
    }

    /// <summary>Presses and releases the trigger, and reloads the weapon if it is empty.</summary>
    public void Pull(PlayerEntity shooter, Vector3 target)
    {
        shooter.PlayerInput.Set(Vector2.Zero, target, CharacterActions.Attack);
        Run(0.1);
        shooter.PlayerInput.Set(Vector2.Zero, target, shooter.CurrentAmmo.Value < 1 ? CharacterActions.Reload : CharacterActions.None);
        Run(0.1);
    }

    /// <summary>Presses and releases a key.</summary>
    public void Tap(int client, Key key)
    {
        var keyboard = clients[client].Input.Keyboard;
        keyboard.Press(key);
        Step();
        keyboard.Release(key);
        Step();
    }

    private static PlayerEntity Find(World world, PlayerEntity character) => world.Run(() =>
        ServiceLocator.Resolve<InstancesManager<PlayerEntity>>().Instances.Single(other => other.ObjectId == character.ObjectId));

    private static void Begin(TransportSet transports)
    {
        ServiceLocator.Register(transports);
        World.Current.Scenes.Load(MatchScenes.First);
    }

    private static WorldOptions Options(AssetCatalogue content, IReadOnlyList<SceneTemplate> scenes, bool hasGraphics, params string[] arguments) => new()
    {
        Arguments = ["game", .. arguments],
        Content = content,
        Scenes = scenes,
        Templates = ClientScenes.Templates,
        HasGraphics = hasGraphics,
        Seed = 1,
    };
}
