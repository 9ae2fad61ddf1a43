using System.Reactive;
using System.Reactive.Linq;
using Borvane.Client.Flow;
using Borvane.Client.Flow.State;
using Borvane.Client.Services;
using Borvane.Engine;
using Borvane.Game.Core;
using WQZ;
using static Borvane.Client.Flow.State.ClientState;
using MatchState = Borvane.Game.Core.ServerMatchState;

namespace Borvane.Tests.Client;

public sealed class ClientStateTests : IDisposable
{
    private readonly World world = new();
    private readonly ScriptedWeb web = new();
    private readonly Actions actions = new();
    private readonly MatchSessionModel match = new();
    private readonly List<ClientState> visited = [];
    private readonly StateEvents events;
    private readonly ClientStateMachine machine;

    public ClientStateTests()
    {
        (events, machine) = world.Run(() =>
        {
            ServiceLocator.Register(match);
            ServiceLocator.Register(new PlayModeModel());
            ServiceLocator.Register<IApiService>(new ApiService(web, new() { MetaServer = new() { Hostname = "backend", Port = 1 } }));
            var made = new StateEvents();
            actions.Events = made;
            return (made, new ClientStateMachine(new StateFactory(made, actions)));
        });
        machine.State.Subscribe(visited.Add);
        world.Run(machine.Start);
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_client_finds_plays_spectates_and_leaves_a_match()
    {
        Do(events.StartMatchmaking);
        Do(() => events.NetworkState.Value = NetworkConnectionState.Connecting);
        Do(() => events.HasLoggedInToMatch.Value = true);
        Server(MatchState.WaitingForPlayers, MatchState.MatchMaking, MatchState.AllocateBots, MatchState.Loading, MatchState.MatchFound, MatchState.Starting);
        Do(events.CompleteMatchIntro);
        Server(MatchState.InGame);
        Do(() => match.UpdatePlayersAlive(9));
        Do(() => events.HasPlayerSpawned.Value = true);
        Do(() => match.ResultPosition.Value = 4);
        Do(events.CompleteSpectatingIntro);
        Do(() => match.UpdatePlayersAlive(1));
        Do(() => events.CompletePostMatch(restart: false));
        Assert.Equal(
            [
                Start, Matchmaking, Connecting, Connected, WaitingForPlayers, Loading, MatchFound,
                Intro, WaitingToStart, InGame, WaitingToSpectate, Spectating, PostMatch, Start,
            ],
            visited);
    }

    [Fact]
    public void Objects_are_toggled_only_by_the_states_in_their_tables()
    {
        var (shown, hidden, both) = (new SceneObject("shown") { IsActive = false }, new SceneObject("hidden"), new SceneObject("both") { IsActive = false });
        world.Run(() =>
        {
            ServiceLocator.Register<IClientStateMachine>(machine);
            world.Place(new SceneObject("switch")).Add(new SceneObjectToggleOnClientState
            {
                EnableTable = { [Matchmaking] = [shown, both] }, DisableTable = { [Matchmaking] = [hidden, both] },
            });
        });
        world.Step(0.1);
        Assert.Equal((false, true, false), (shown.IsActive, hidden.IsActive, both.IsActive));

        Do(events.StartMatchmaking);
        Do(() => events.NetworkState.Value = NetworkConnectionState.Connecting);
        Assert.Equal((true, false, false), (shown.IsActive, hidden.IsActive, both.IsActive));
    }

    [Fact]
    public void A_player_who_joins_a_running_match_passes_all_states_up_to_the_intro()
    {
        Do(() => events.NetworkState.Value = NetworkConnectionState.Connecting);
        Server(MatchState.InGame);
        visited.Clear();
        Do(() => events.HasLoggedInToMatch.Value = true);
        Assert.Equal([Connected, Loading, MatchFound, Intro], visited);
    }

    [Fact]
    public void The_next_match_can_be_joined_from_the_results()
    {
        ReachGame();
        Do(() => match.ResultPosition.Value = 1);
        visited.Clear();
        Do(() => events.CompletePostMatch(restart: true));
        Do(() => events.NetworkState.Value = NetworkConnectionState.Connecting);
        Server(MatchState.MatchFound, MatchState.Starting);
        Assert.Equal([Restart, MatchFound, Intro], visited);
    }

    [Fact]
    public void Losing_the_connection_to_the_next_match_is_a_failure()
    {
        ReachGame();
        Do(() => match.ResultPosition.Value = 1);
        Do(() => events.CompletePostMatch(restart: true));
        Assert.Equal(Restart, machine.State.Value);
        Do(() => events.NetworkState.Value = NetworkConnectionState.Connecting);
        Do(() => events.NetworkState.Value = NetworkConnectionState.Disconnected);
        Assert.Equal(FailedConnectionWaitingForResponse, machine.State.Value);
        Do(events.CompleteFailMatchMaking);
        Assert.Equal(Start, machine.State.Value);
    }

    [Fact]
    public void A_match_ends_when_the_backend_stops_responding()
    {
        ReachGame();
        world.Step(5.9);
        Assert.Empty(web.Sent);
        world.Step(0.2);
        Assert.Equal(InGame, machine.State.Value);
        web.Fail("/api/v1/ping", 0);
        world.Step(6);
        Assert.Equal(FailedConnectionWaitingForResponse, machine.State.Value);
        Assert.Equal(NetworkConnectionState.AwaitingResponse, events.NetworkState.Value);
    }

    [Fact]
    public void A_match_goes_on_if_only_one_check_of_the_backend_is_never_answered()
    {
        ReachGame();
        web.Hold("/api/v1/ping");
        world.Step(6.1);

        // Releasing another hold answers later requests, but not this one.
        web.Hold("/api/v1/ping")();
        for (var second = 0; second < 40; second++)
            world.Step(1);

        Assert.Equal(InGame, machine.State.Value);
    }

    [Fact]
    public void Joining_an_ended_match_leads_back_to_the_start_and_a_lost_connection_in_the_intro_is_a_failure()
    {
        Do(() => events.NetworkState.Value = NetworkConnectionState.Connecting);
        Server(MatchState.Ended);
        Do(() => events.HasLoggedInToMatch.Value = true);
        Assert.Equal((Start, "clean up"), (machine.State.Value, actions.Done[^1]));

        Do(() => events.HasLoggedInToMatch.Value = false);
        Do(() => events.NetworkState.Value = NetworkConnectionState.Connecting);
        Server(MatchState.Starting);
        Do(() => events.HasLoggedInToMatch.Value = true);
        Assert.Equal(Intro, machine.State.Value);
        Do(() => events.NetworkState.Value = NetworkConnectionState.Disconnected);
        Assert.Equal(FailedConnectionWaitingForResponse, machine.State.Value);
    }

    private void Do(Action action) => world.Run(action);

    private void Server(params MatchState[] states)
    {
        foreach (var state in states)
            Do(() => events.ServerMatchState.Value = state);
    }

    private void ReachGame()
    {
        Do(() => match.UpdatePlayersAlive(9));
        Do(() => events.NetworkState.Value = NetworkConnectionState.Connecting);
        Do(() => events.HasLoggedInToMatch.Value = true);
        Server(MatchState.InGame);
        Do(events.CompleteMatchIntro);
        Do(() => events.HasPlayerSpawned.Value = true);
        Assert.Equal(InGame, machine.State.Value);
    }

    /// <summary>Raises the same events as the real actions, but loads no scenes.</summary>
    private sealed class Actions : IActionFactory
    {
        public IStateEvents Events { get; set; } = null!;

        public List<string> Done { get; } = [];

        public IObservable<Unit> DoCleanUpMatch() => Do("clean up", () => { });

        public IObservable<Unit> DoRestartMatch() => Do("restart", Destroy);

        public IObservable<Unit> DoDestroyWorld() => Do("destroy", Destroy);

        public IObservable<bool> DoReconnect() => Observable.Return(true);

        public IObservable<Unit> UnloadMatchMaking() => Do("unload", () => { });

        public IObservable<Unit> DoNavigateBackOnMatchFail() => Do("back", () => { });

        private void Destroy()
        {
            Events.NetworkState.Value = NetworkConnectionState.Disconnected;
            Events.ServerMatchState.Value = MatchState.None;
            Events.HasLoggedInToMatch.Value = false;
            Events.HasPlayerSpawned.Value = false;
        }

        private IObservable<Unit> Do(string what, Action action) => Observable.Defer(() =>
        {
            Done.Add(what);
            action();
            return Observable.Return(Unit.Default);
        });
    }
}
