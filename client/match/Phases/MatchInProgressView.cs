using Borvane.Client.Av;
using Borvane.Client.Flow.Matchmaking;
using Borvane.Client.Flow.State;
using Borvane.Client.Ui;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Phases;

/// <summary>Shows how many players are left, and tells the player when the connection to the match server is lost.</summary>
public sealed class MatchInProgressView : Component
{
    public required Label PlayerCounterText { get; init; }

    /// <summary>The panel that holds the counter.</summary>
    public required Widget Counter { get; init; }

    /// <summary>Shows the counter.</summary>
    public void Initialize() => Counter.Object.IsActive = true;

    /// <summary>Hides the counter.</summary>
    public void Cleanup() => Counter.Object.IsActive = false;

    protected override void Created() => ServiceLocator.Resolve<ErrorMessageBroker>().RegisterHandler<ConnectionException>(HandleMatchError).AddTo(this);

    protected override void Started()
    {
        Cleanup();
        var session = ServiceLocator.Resolve<MatchSessionModel>();
        session.PlayersAlive.CombineLatest(session.TotalPlayersInMatch, (alive, total) => $"{Math.Min(alive, total)} / {total}")
            .Listen(this, text => PlayerCounterText.Text = text);

        session.ResultPosition.Where(place => place > 0).Listen(this, place => (place == 1 ? Cue.Victory : Cue.Defeat).Play());

        var state = ServiceLocator.Resolve<IClientStateMachine>().State;
        var isActive = state.Select(present => present.IsMatchActive()).DistinctUntilChanged();
        isActive.FirstTrue().Listen(this, _ => Initialize());
        isActive.Where(isOn => !isOn).Listen(this, _ => Cleanup());

        // While matchmaking is open it reports the error itself.
        state.Where(present => present == ClientState.FailedConnectionWaitingForResponse && !MatchMakingViewModel.IsOpen)
            .SelectMany(_ => ServiceLocator.Resolve<ErrorMessageBroker>().ThrowError(new ConnectionException(ConnectionStatus.DisconnectedFromServer)))
            .Listen(this, _ => ServiceLocator.Resolve<IStateEvents>().CompleteFailMatchMaking());
        WatchConnection();
    }

    private static IObservable<Unit> HandleMatchError(ConnectionException error) =>
        ErrorMessageHelper.ShowMatchError(ScriptTerms.message_error_server_disconnected);

    private void WatchConnection()
    {
        if (NetworkManager.Instance?.Client is not { } client)
            return;

        client.ConnectionStateChanged += Report;
        Subscriptions.Add(Disposable.Create(() => client.ConnectionStateChanged -= Report));

        // The connection may have been lost while the map was loading.
        if (client.State == LocalConnectionState.Stopped)
            Report(LocalConnectionState.Stopped);
    }

    private void Report(LocalConnectionState state)
    {
        if (state == LocalConnectionState.Stopped)
            ServiceLocator.Resolve<IStateEvents>().NetworkState.Value = NetworkConnectionState.Disconnected;
    }
}
