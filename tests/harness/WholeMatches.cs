using System.Net;
using System.Net.Sockets;
using Borvane.Client.Flow;
using Borvane.Client.Heroes;
using Borvane.Client.Match.Entrance;
using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Network;
using WQZ;

namespace Borvane.Tests;

/// <summary>A match server that plays one match after the other, lobby and results included, and clients that come and go.</summary>
public sealed class WholeMatches : LinkedWorlds
{
    public const int Port = 7770;

    private readonly TransportKind transport;

    /// <param name="surround">Registers what the server finds around it, where that isn't the offline game.</param>
    /// <param name="isShared">A server by itself, which gives people time to come.</param>
    public WholeMatches(LinkConditions? conditions = null, Action? surround = null, TransportKind transport = TransportKind.Memory, bool isShared = false)
        : base(conditions, transport)
    {
        this.transport = transport;
        Address = transport == TransportKind.Memory ? new("server", Port) : new("127.0.0.1", FindFreePort());
        Server = Add(new WorldOptions
        {
            Arguments = ["game", "-server.port.override", $"{Address.Port}", .. isShared ? Array.Empty<string>() : [LocalServer.Argument]],
            Content = GameContent.Server,
            Scenes = MatchScenes.ForServer,
            Templates = ClientScenes.Templates,
            Seed = 1,
        });
        GameMatch.BeginServer(Server, Transports, surround);
        RunUntil(() => State == ServerMatchState.WaitingForPlayers);
    }

    public World Server { get; }

    /// <summary>Where players find it.</summary>
    public ServerAddress Address { get; }

    public ServerMatchState State => GameMatch.StateOf(Server);

    public MatchSessionModel Session => SessionOf(Server);

    public static MatchSessionModel SessionOf(World world) => world.Run(ServiceLocator.Resolve<MatchSessionModel>);

    /// <summary>A player who goes into the next match as soon as his game has started; without a hero he waits for <see cref="Enter"/>.</summary>
    public World AddClient(string? hero = "id_item_hero_bao", bool isSeen = false, IReadOnlyList<SceneTemplate>? scenes = null) =>
        AddClient(
            new() { Content = GameContent.All, Scenes = scenes ?? StraightIntoMatch.Scenes, HasGraphics = isSeen },
            hero,
            () => ServiceLocator.Register(new ConnectionOptions { Server = Address }));

    /// <param name="surround">Registers what the game finds around it.</param>
    public World AddClient(WorldOptions options, string? hero, Action surround)
    {
        var client = Add(options with { Arguments = ["game", .. options.Arguments], Templates = ClientScenes.Templates, Seed = 1 });
        client.Run(() =>
        {
            MixedServiceBootStrap.Init();
            surround();
            ClientModelServiceBootStrap.Initialize();
            if (transport == TransportKind.Websocket)
                ServiceLocator.Resolve<TransportModel>().SetTransport(TransportType.Websocket);

            if (hero is not null)
                StarterLoadOut.Choose((CharacterItemData)client.Assets.Get<ItemRepository>("items")[hero]);

            ServiceLocator.Register(Transports);
            client.Scenes.Load(MatchScenes.First);
        });
        return client;
    }

    /// <summary>A player who is not in a match goes into the next.</summary>
    public void Enter(World client) => client.Run(StraightIntoMatch.In(client)!.Enter);

    /// <summary>A player leaves in the middle of whatever he does, and is back where he began.</summary>
    public void Leave(World client) => RunUntil(() => client.Run(StraightIntoMatch.TryLeave));

    public void RunTo(ServerMatchState state, double atMost = 60) => RunUntil(() => State == state, atMost);

    /// <summary>Kills everybody but some, one after the other.</summary>
    public void Decide(params PlayerEntity[] survivors)
    {
        foreach (var player in Session.PlayersInMatch.Except(survivors).ToArray())
        {
            Server.Run(player.ServerCmdKillSelf);
            Run(0.1);
        }
    }

    /// <summary>One for datagrams, with a free one for websockets above it.</summary>
    private static int FindFreePort()
    {
        while (true)
        {
            using var datagrams = new UdpClient(new IPEndPoint(IPAddress.Loopback, 0));
            var port = ((IPEndPoint)datagrams.Client.LocalEndPoint!).Port;
            using var websockets = new TcpListener(IPAddress.Loopback, port + 1);
            try
            {
                websockets.Start();
                return port;
            }
            catch (SocketException)
            {
                // Somebody else has it.
            }
        }
    }
}
