using Borvane.Client.Flow;
using Borvane.Client.Ui;
using Borvane.Engine;
using Borvane.Game.Abilities;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Network;
using WQZ;

namespace Borvane.Tests.Game;

public sealed class MatchConnectionTests
{
    [Fact]
    public void Clients_enter_the_match_from_their_first_scene_and_receive_its_ticks()
    {
        using var match = new GameMatch(clients: 2, new LinkConditions(RoundTrip: 150, Loss: 0.05));
        match.Run(1);

        Assert.Equal(2, match.Server.Run(() => ServiceLocator.Resolve<MatchSessionModel>().ConnectionsInMatch.Count));
        foreach (var world in match.Clients.Append(match.Server))
        {
            var ticks = 0;
            world.Run(() => ServiceLocator.Resolve<IGameplayTimeService>().OnGameTick.Subscribe(_ => ticks++));
            match.Run(1);
            Assert.InRange(ticks, 28, 32);
        }

        Assert.Empty(match.Errors);
    }

    [Fact]
    public void A_client_can_play_the_next_match_after_the_server_of_the_last_one_has_stopped()
    {
        using var match = new GameMatch(clients: 1);
        var client = match.Clients[0];
        for (var round = 0; round < 3; round++)
        {
            match.Server.Run(() => NetworkManager.Instance!.Server.Stop());
            match.RunUntil(() => client.Run(StraightIntoMatch.TryLeave));
            Assert.Equal(ServerMatchState.None, GameMatch.StateOf(client));
            Assert.Null(client.Run(() => NetworkManager.Instance));
            Assert.False(client.Scenes.IsLoaded(MatchScenes.Map));

            match.Server.Run(() =>
            {
                NetworkManager.Instance!.Server.Start(7770);
                var system = NetworkManager.Instance.Objects.Make(MatchMakingSystem.Template);
                NetworkManager.Instance.Objects.Spawn(system);
                NetworkManager.Instance.Scenes.LoadForAll(MatchScenes.Map, ReplaceScenes.Online);
            });
            client.Run(StraightIntoMatch.In(client)!.Enter);
            match.RunUntil(() => GameMatch.StateOf(client) == ServerMatchState.InGame && client.Scenes.IsLoaded(MatchScenes.Map));
        }

        Assert.Empty(match.Errors);
    }

    [Fact]
    public void A_client_with_different_content_is_refused_with_a_message()
    {
        using var match = new GameMatch(clients: 0);
        var client = match.AddClient();
        match.RunUntil(() => client.Run(() => NetworkedScriptableObjects.Instance is not null));
        client.Run(() => new NetworkedScriptableObjects().Use());

        match.RunUntil(() => CloseReasonOf(client) is not null);

        Assert.Equal("This server has different content. Install the same version of the game on both sides.", CloseReasonOf(client));
    }

    [Fact]
    public void A_client_that_can_not_load_the_map_leaves_the_match()
    {
        using var match = new GameMatch(clients: 0);
        var broken = new SceneTemplate(MatchScenes.Map, _ => throw new IOException("The map is damaged."));
        var client = match.AddClient([.. StraightIntoMatch.Scenes.Where(scene => scene.Name != broken.Name), broken]);

        match.RunUntil(() => CloseReasonOf(client) is not null);

        Assert.Equal("", CloseReasonOf(client));
        match.Run(0.1);
        Assert.Empty(ClientsOf(match));
    }

    [Fact]
    public void Clients_leave_a_server_that_tells_them_to_load_a_scene_that_is_no_map()
    {
        using var match = new GameMatch(clients: 1);
        match.Server.Run(() =>
        {
            var scenes = NetworkManager.Instance!.Scenes;
            scenes.Processor = new InstantLoad();
            scenes.LoadForAll(LoadingService.Scene, ReplaceScenes.None);
        });

        match.RunUntil(() => CloseReasonOf(match.Clients[0]) is not null);
    }

    [Fact]
    public void A_player_who_is_in_the_match_can_not_join_twice()
    {
        using var match = new GameMatch(clients: 1);
        var secrets = match.Clients[0].Run(ServiceLocator.Resolve<PlayerLoadOutSelectionModel>);
        var cheater = match.AddClient();
        cheater.Run(() => ServiceLocator.Register(secrets));

        match.RunUntil(() => CloseReasonOf(cheater) is not null);

        Assert.Single(ClientsOf(match));
        Assert.Equal(ServerMatchState.InGame, GameMatch.StateOf(match.Clients[0]));
    }

    [Fact]
    public void A_match_that_accepts_no_more_players_closes_the_connection()
    {
        using var match = new GameMatch(clients: 1);
        match.Server.Run(() => SessionOf().ConnectionAllowed.Value = false);
        var late = match.AddClient();

        match.RunUntil(() => CloseReasonOf(late) is not null);

        Assert.Single(ClientsOf(match));
    }

    [Fact]
    public void With_a_backend_only_players_with_a_seat_can_join()
    {
        using var match = new GameMatch(clients: 0);
        match.Server.Run(() => ServiceLocator.Register(new global::Mixed.Profile { MetaServer = new() { Hostname = "backend.example" } }));
        var expected = match.AddClient();
        var stranger = match.AddClient();
        match.RunUntil(() => expected.Run(() => NetworkManager.Instance is { IsClient: true }));
        match.Run(0.5);
        Assert.Empty(ClientsOf(match));

        var sessionId = expected.Run(() => ServiceLocator.Resolve<PlayerLoadOutSelectionModel>().SessionId.Value);
        var seat = new PlayerSession { PlayerId = "expected", LoadOut = new() { SessionId = sessionId } };
        match.Server.Run(() => ServiceLocator.Resolve<MatchMakingModel>().Seat(seat));
        match.RunUntil(() => CloseReasonOf(stranger) is not null, atMost: 40);

        Assert.Single(ClientsOf(match));
        Assert.Equal(ServerMatchState.InGame, GameMatch.StateOf(expected));
    }

    [Theory]
    [InlineData(true, true)]
    [InlineData(false, false)]
    public void A_host_of_a_closed_match_accepts_its_own_client_only_if_that_is_configured(bool allowHostAuthentication, bool isAccepted)
    {
        var line = new MemoryNetwork();
        using var world = new World(new WorldOptions { Content = GameContent.Server });
        var network = world.Run(() =>
        {
            MixedServiceBootStrap.Init();
            SessionOf().ConnectionAllowed.Value = false;
            var authenticator = new PasswordAuthenticator(allowHostAuthentication);
            var host = world.Place(new SceneObject("host"));
            host.Add(authenticator);
            return host.Add(new NetworkManager
            {
                Authenticator = authenticator,
                Transports = new() { Listening = () => [line.NewTransport()], Datagram = line.NewTransport },
            });
        });
        world.Run(() =>
        {
            network.Server.Start(7770);
            network.Client.Start("host", 7770);
        });
        for (var frame = 0; frame < 60; frame++)
            world.Step(1 / 60.0);

        Assert.Equal(isAccepted, network.Server.Clients.Count == 1);
    }

    [Theory]
    [InlineData(PlayMode.ClientServer, true, true)]
    [InlineData(PlayMode.ServerOnly, true, false)]
    [InlineData(PlayMode.ClientOnly, false, true)]
    public void The_play_mode_determines_whether_a_scene_starts_a_server_a_client_or_both(PlayMode playMode, bool serves, bool plays)
    {
        const int Port = 7770;
        var line = new MemoryNetwork();
        using var elsewhere = Begin(PlayMode.ServerOnly, Port);
        using var world = Begin(playMode, Port + 1);
        for (var frame = 0; frame < 60; frame++)
        {
            elsewhere.Step(1 / 60.0);
            world.Step(1 / 60.0);
        }

        var events = world.Run(ServiceLocator.Resolve<IStateEvents>);
        Assert.Equal((serves, plays), (world.Run(() => NetworkManager.Instance!.IsServer), events.HasLoggedInToMatch.Value));
        Assert.Equal(plays ? NetworkConnectionState.Connecting : NetworkConnectionState.Start, events.NetworkState.Value);

        World Begin(PlayMode role, int port)
        {
            var begun = new World(new WorldOptions { Content = GameContent.Server, Arguments = ["game", "-server.port.override", $"{port}"] });
            begun.Run(() =>
            {
                MixedServiceBootStrap.Init();
                ServiceLocator.Resolve<PlayModeModel>().PlayMode = role;
                ServiceLocator.Register<IStateEvents>(new StateEvents());
                var network = begun.Place(new SceneObject("network"));
                network.Add(new NetworkManager
                {
                    Transports = new()
                    {
                        Listening = () => [line.NewTransport()],
                        Datagram = line.NewTransport,
                        Server = new("server", role == PlayMode.ClientOnly ? Port : port),
                    },
                });
                network.Add(new NetworkingAutoStart());
            });
            return begun;
        }
    }

    private static MatchSessionModel SessionOf() => ServiceLocator.Resolve<MatchSessionModel>();

    private static IEnumerable<Connection> ClientsOf(GameMatch match) => match.Server.Run(() => NetworkManager.Instance!.Server.Clients.Values);

    private static string? CloseReasonOf(World client) => StraightIntoMatch.In(client)?.CloseReason;

    private sealed class InstantLoad : ISceneProcessor
    {
        public void Load(string scene, SceneLoadMode mode, Action loaded) => loaded();

        public void Unload(string scene)
        {
        }
    }
}
