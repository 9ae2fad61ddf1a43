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

/// <summary>
/// A match server that runs one match after the other, including lobby and results, and clients that join and leave.
/// </summary>
public sealed class WholeMatches : LinkedWorlds
{
    public const int Port = 7770;

    private readonly TransportKind transport;

    /// <param name="surround">Registers services that replace those of the offline game.</param>
    /// <param name="isShared">Whether the server runs on its own, and waits for players to join.</param>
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

    /// <summary>The address of the server.</summary>
    public ServerAddress Address { get; }

    public ServerMatchState State => GameMatch.StateOf(Server);

    public MatchSessionModel Session => SessionOf(Server);

    public static MatchSessionModel SessionOf(World world) => world.Run(ServiceLocator.Resolve<MatchSessionModel>);

    /// <summary>
    /// Adds a client that joins the next match as soon as it has started. Without a hero it waits for <see cref="Enter"/>.
    /// </summary>
    public World AddClient(string? hero = "id_item_hero_bao", bool isSeen = false, IReadOnlyList<SceneTemplate>? scenes = null) =>
        AddClient(
            new() { Content = GameContent.All, Scenes = scenes ?? StraightIntoMatch.Scenes, HasGraphics = isSeen },
            hero,
            () => ServiceLocator.Register(new ConnectionOptions { Server = Address }));

    /// <param name="surround">Registers services of the client.</param>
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

    /// <summary>Lets a client that is not in a match join the next one.</summary>
    public void Enter(World client) => client.Run(StraightIntoMatch.In(client)!.Enter);

    /// <summary>Lets a client leave at any time, and waits until it is back at the start.</summary>
    public void Leave(World client) => RunUntil(() => client.Run(StraightIntoMatch.TryLeave));

    public void RunTo(ServerMatchState state, double atMost = 60) => RunUntil(() => State == state, atMost);

    /// <summary>Kills all players but the survivors, one after the other.</summary>
    public void KillAllExcept(params PlayerEntity[] survivors)
    {
        foreach (var player in Session.PlayersInMatch.Except(survivors).ToArray())
        {
            Server.Run(player.ServerCmdKillSelf);
            Run(0.1);
        }
    }

    /// <summary>Finds a free UDP port whose next port is free for websockets.</summary>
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
                // The port is in use.
            }
        }
    }
}
