using Borvane.Game.Core;

namespace Borvane.Client.Flow.State;

/// <summary>Holds the client's state.</summary>
public interface IClientStateMachine
{
    IReadOnlyReactiveProperty<ClientState> State { get; }
}

/// <summary>A state of the client. Each visit to it has its own object.</summary>
public interface IClientState : IState<ClientState>;

/// <summary>Takes the client from the lobby through matches and back. Each state defines its transitions.</summary>
public sealed class ClientStateMachine(StateFactory factory) : IClientStateMachine
{
    private readonly StateMachine<ClientState> machine = new(ClientState.Start, factory.Make);

    public IReadOnlyReactiveProperty<ClientState> State => machine.State;

    /// <summary>Runs until the returned object is disposed.</summary>
    public IDisposable Start() => machine.Start(factory.Make(ClientState.Start), "<color=yellow>[ClientState] Transitioning from {0} to {1}</color>");
}

/// <summary>Makes a state for each visit.</summary>
public sealed class StateFactory(IStateEvents stateEvents, IActionFactory actionFactory)
{
    public IClientState Make(ClientState state) => state switch
    {
        ClientState.Start => new StartState(stateEvents),
        ClientState.Connecting => new ConnectingState(stateEvents),
        ClientState.Connected => new ConnectedState(stateEvents),
        ClientState.WaitingForPlayers => new WaitingForPlayersState(stateEvents),
        ClientState.Joining => new JoiningState(stateEvents),
        ClientState.Reconnecting => new ReconnectingState(actionFactory),
        ClientState.MatchFound => new MatchFoundState(stateEvents, actionFactory),
        ClientState.Loading => new LoadingState(stateEvents),
        ClientState.Intro => new MatchIntroState(stateEvents),
        ClientState.WaitingToStart => new WaitingForMatchStartState(stateEvents),
        ClientState.InGame => new InGameState(stateEvents),
        ClientState.EndGame => new EndGameState(stateEvents),
        ClientState.Ended => new EndedState(stateEvents, actionFactory),
        ClientState.Matchmaking => new MatchmakingState(stateEvents),
        ClientState.Disconnected => new DisconnectedState(actionFactory),
        ClientState.CleaningUp => new CleaningUpState(actionFactory),
        ClientState.PostMatch => new PostMatchState(stateEvents, actionFactory),
        ClientState.FailedConnection => new FailedConnectionState(actionFactory),
        ClientState.FailedConnectionWaitingForResponse => new FailedConnectionWaitingForResponseState(stateEvents, actionFactory),
        ClientState.Restart => new RestartState(stateEvents, actionFactory),
        ClientState.WaitingToSpectate => new WaitingToSpectateMatchState(stateEvents),
        ClientState.Spectating => new SpectatingMatchState(stateEvents),
        _ => throw new ArgumentOutOfRangeException(nameof(state), state, "Unknown client state."),
    };
}
