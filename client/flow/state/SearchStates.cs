using Borvane.Game.Core;

namespace Borvane.Client.Flow.State;

/// <summary>The player is in the lobby.</summary>
public sealed class StartState(IStateEvents stateEvents) : IClientState
{
    public ClientState GetStateType() => ClientState.Start;

    public IObservable<ClientState> OnEnter() => Observable.Defer(() =>
    {
        stateEvents.Reset();
        return Ways.First(
            stateEvents.StartMatchmakingEvent.Then(ClientState.Matchmaking),
            stateEvents.NetworkState.When(ClientState.Connecting, NetworkConnectionState.Connecting),
            stateEvents.StartReconnectingEvent.Then(ClientState.Reconnecting));
    });
}

/// <summary>The client searches for a match.</summary>
public sealed class MatchmakingState(IStateEvents stateEvents) : IClientState
{
    public ClientState GetStateType() => ClientState.Matchmaking;

    public IObservable<ClientState> OnEnter() => Ways.First(
        Ways.WhenUnreachable(),
        stateEvents.NetworkState.When(ClientState.Connecting, NetworkConnectionState.Connecting, NetworkConnectionState.AwaitingResponse),
        stateEvents.WhenDisconnected(),
        stateEvents.MatchRequestFailEvent.Then(ClientState.FailedConnection));
}

public sealed class ConnectingState(IStateEvents stateEvents) : IClientState
{
    public ClientState GetStateType() => ClientState.Connecting;

    public IObservable<ClientState> OnEnter() => Ways.First(
        stateEvents.HasLoggedInToMatch.When(ClientState.Connected, true),
        stateEvents.WhenDisconnected());
}

public sealed class ConnectedState(IStateEvents stateEvents) : IClientState
{
    public ClientState GetStateType() => ClientState.Connected;

    public IObservable<ClientState> OnEnter() => Ways.First(
        stateEvents.ServerMatchState.When(ClientState.WaitingForPlayers, ServerMatchState.MatchMaking),
        stateEvents.ServerMatchState.When(ClientState.MatchFound, ServerMatchState.MatchFound),
        stateEvents.ServerMatchState.When(ClientState.Loading, ServerMatchState.Loading, ServerMatchState.InGame, ServerMatchState.Starting),
        stateEvents.ServerMatchState.When(ClientState.Ended, ServerMatchState.Ended),
        stateEvents.WhenDisconnected());
}

public sealed class WaitingForPlayersState(IStateEvents stateEvents) : IClientState
{
    public ClientState GetStateType() => ClientState.WaitingForPlayers;

    public IObservable<ClientState> OnEnter() => Ways.First(
        Ways.WhenUnreachable(),
        stateEvents.ServerMatchState.When(ClientState.MatchFound, ServerMatchState.MatchFound),
        stateEvents.ServerMatchState.When(ClientState.Loading, ServerMatchState.Loading),
        stateEvents.WhenDisconnected());
}

public sealed class JoiningState(IStateEvents stateEvents) : IClientState
{
    public ClientState GetStateType() => ClientState.Joining;

    public IObservable<ClientState> OnEnter() => Ways.First(
        stateEvents.ServerMatchState.When(ClientState.WaitingForPlayers, ServerMatchState.MatchMaking),
        stateEvents.ServerMatchState.When(ClientState.MatchFound, ServerMatchState.MatchFound),
        stateEvents.ServerMatchState.When(ClientState.Loading, ServerMatchState.Loading),
        stateEvents.WhenSpawned(),
        stateEvents.WhenDisconnected());
}

/// <summary>The server and the client load the map.</summary>
public sealed class LoadingState(IStateEvents stateEvents) : IClientState
{
    public ClientState GetStateType() => ClientState.Loading;

    public IObservable<ClientState> OnEnter() => Ways.First(
        stateEvents.ServerMatchState.When(ClientState.MatchFound, ServerMatchState.MatchFound, ServerMatchState.Starting, ServerMatchState.InGame),
        stateEvents.WhenDisconnected());
}

/// <summary>The match was found. The matchmaking screen is unloaded when the match starts.</summary>
public sealed class MatchFoundState(IStateEvents stateEvents, IActionFactory actionFactory) : IClientState
{
    public ClientState GetStateType() => ClientState.MatchFound;

    public IObservable<ClientState> OnEnter() => Ways.First(
        stateEvents.ServerMatchState
            .Where(state => state is ServerMatchState.Starting or ServerMatchState.InGame)
            .Take(1)
            .SelectMany(_ => actionFactory.UnloadMatchMaking())
            .Then(ClientState.Intro),
        stateEvents.WhenDisconnected());
}
