using System.Reactive.Subjects;
using Borvane.Game.Core;

namespace Borvane.Client.Flow.State;

/// <summary>The match was over before the player joined, so the client goes back to the lobby.</summary>
public sealed class EndedState(IStateEvents stateEvents, IActionFactory actionFactory) : IClientState
{
    public ClientState GetStateType() => ClientState.Ended;

    public IObservable<ClientState> OnEnter() => Observable.Defer(() =>
    {
        stateEvents.NetworkState.Value = NetworkConnectionState.Disconnected;
        return actionFactory.DoCleanUpMatch().Then(ClientState.Start);
    });
}

public sealed class DisconnectedState(IActionFactory actionFactory) : IClientState
{
    public ClientState GetStateType() => ClientState.Disconnected;

    public IObservable<ClientState> OnEnter() => actionFactory.DoDestroyWorld().Then(ClientState.CleaningUp);
}

public sealed class CleaningUpState(IActionFactory actionFactory) : IClientState
{
    public ClientState GetStateType() => ClientState.CleaningUp;

    public IObservable<ClientState> OnEnter() => actionFactory.DoCleanUpMatch().Then(ClientState.Reconnecting);
}

public sealed class ReconnectingState(IActionFactory actionFactory) : IClientState
{
    public ClientState GetStateType() => ClientState.Reconnecting;

    public IObservable<ClientState> OnEnter() =>
        actionFactory.DoReconnect().Select(isBack => isBack ? ClientState.Connected : ClientState.FailedConnection);
}

public sealed class FailedConnectionState(IActionFactory actionFactory) : IClientState
{
    public ClientState GetStateType() => ClientState.FailedConnection;

    public IObservable<ClientState> OnEnter() => actionFactory.DoDestroyWorld().Then(ClientState.FailedConnectionWaitingForResponse);
}

/// <summary>A screen shows what went wrong, until the player has read it.</summary>
public sealed class FailedConnectionWaitingForResponseState(IStateEvents stateEvents, IActionFactory actionFactory) : IClientState
{
    public ClientState GetStateType() => ClientState.FailedConnectionWaitingForResponse;

    public IObservable<ClientState> OnEnter()
    {
        stateEvents.NetworkState.Value = NetworkConnectionState.AwaitingResponse;
        return stateEvents.CompleteFailMatchMakingEvent.SelectMany(_ => actionFactory.DoNavigateBackOnMatchFail()).Then(ClientState.Start);
    }
}

/// <summary>Starts another match at once. The client stays in this state until that match is found.</summary>
public sealed class RestartState : IClientState
{
    private readonly IStateEvents stateEvents;
    private readonly IActionFactory actionFactory;
    private readonly ReactiveProperty<bool> hasRestarted = new();
    private readonly AsyncSubject<Unit> requestFailed = new();
    private readonly IDisposable watching;

    public RestartState(IStateEvents stateEvents, IActionFactory actionFactory)
    {
        this.stateEvents = stateEvents;
        this.actionFactory = actionFactory;

        // The old connection ends too, so only the loss of a new one is a failure.
        watching = new CompositeDisposable(
            stateEvents.NetworkState.Pairwise()
                .Where(change => change is { Previous: NetworkConnectionState.Connecting, Current: NetworkConnectionState.Disconnected })
                .Subscribe(_ => hasRestarted.Value = true),

            // The search can fail or be cancelled while the loading screen is still shown.
            stateEvents.MatchRequestFailEvent.Subscribe(requestFailed));
    }

    public ClientState GetStateType() => ClientState.Restart;

    public IObservable<ClientState> OnEnter() => Observable
        .Defer(() =>
        {
            stateEvents.Reset();
            return actionFactory.DoRestartMatch();
        })
        .SelectMany(_ => Ways.First(
            stateEvents.StartMatchmakingEvent.Then(ClientState.Matchmaking),
            stateEvents.ServerMatchState.When(ClientState.MatchFound, ServerMatchState.MatchFound, ServerMatchState.Starting, ServerMatchState.InGame),
            hasRestarted.CombineLatest(stateEvents.NetworkState, (hasBegun, state) => hasBegun && state == NetworkConnectionState.Disconnected)
                .When(ClientState.FailedConnection, true),
            requestFailed.Then(ClientState.FailedConnection)))
        .Finally(watching.Dispose);
}
