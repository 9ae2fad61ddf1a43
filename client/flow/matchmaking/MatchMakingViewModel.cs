using Borvane.Client.Av;
using Borvane.Client.Flow.State;
using Borvane.Client.Heroes;
using Borvane.Client.Match.Entrance;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Protocol.Matchmaking;

namespace Borvane.Client.Flow.Matchmaking;

/// <summary>Asks for a match, connects as soon as its server is known, and reports failures to the state machine.</summary>
public sealed class MatchMakingViewModel
{
    private readonly MatchSessionModel session = ServiceLocator.Resolve<MatchSessionModel>();
    private readonly IStateEvents stateEvents = ServiceLocator.Resolve<IStateEvents>();
    private readonly IReadOnlyReactiveProperty<ClientState> state = ServiceLocator.Resolve<IClientStateMachine>().State;
    private readonly ReactiveProperty<bool> privateMatchCancelled = new();
    private readonly ReactiveProperty<string> hindrance = new("");

    /// <summary>Subscriptions that end when the match is found or the search has failed.</summary>
    private readonly CompositeDisposable matchMakingDisposable = [];
    private bool hasLeft;

    /// <param name="matchFoundPanel">Shown when the match is found.</param>
    /// <param name="disposables">Disposed with the screen.</param>
    /// <param name="requestMatchTimeOut">Seconds.</param>
    public MatchMakingViewModel(
        MatchMakingModel matchMaking,
        MatchFoundView matchFoundPanel,
        Navigator navigator,
        IRoute matchFailPopup,
        IRoute matchMakingRoute,
        CompositeDisposable disposables,
        float requestMatchTimeOut)
    {
        if (ClientAnalyticsService.HasInstance)
            ClientAnalyticsService.Instance.MatchMakingBegin();

        MatchMakingCountdown = matchMaking.MatchMakingCountdown;
        PlayerCounter = matchMaking.PlayersMatched;
        People = matchMaking.PeopleMatched;
        MaxPlayer = matchMaking.MaxPlayerCount;
        IsPublicMatch = new ReactiveProperty<bool>(session.JoinPrivateMatchResponse.Select(reply => reply is null)).AddTo(disposables);
        IsMatchCreator = new ReactiveProperty<bool>(session.CreatePrivateMatchResponse.Select(reply => reply is not null)).AddTo(disposables);
        PoolManagerUtility.RefillPools(PoolConstants.IN_GAME_POOL);

        matchMakingDisposable.AddTo(disposables);
        state.FirstAsync(present => present is ClientState.MatchFound or ClientState.FailedConnection)
            .Listen(this, disposables, _ => matchMakingDisposable.Dispose());
        state.FirstAsync(present => present == ClientState.MatchFound).Listen(this, disposables, _ =>
        {
            matchFoundPanel.Show(true);
            Cue.MatchFound.Play();
        });

        // After the match was found, only a lost connection ends it.
        state.SkipWhile(present => present != ClientState.MatchFound)
            .FirstAsync(present => present == ClientState.FailedConnection)
            .Listen(this, disposables, _ => hindrance.Value = ScriptLocalization.message_error_server_disconnected);
        state.CombineLatest(navigator.CurrentRoute, (present, route) => present == ClientState.FailedConnectionWaitingForResponse && route == matchMakingRoute)
            .WhereTrue()
            .Where(_ => IsOpen)
            .Listen(this, disposables, _ =>
            {
                // The state machine subscribes to this event only after it has reported the state, so the event has to wait.
                if (hasLeft)
                    World.Current.After(0).Listen(this, disposables, _ => stateEvents.CompleteFailMatchMaking());
                else
                    navigator.NavigateTo(matchFailPopup);
            });
        Leave = new ReactiveCommand(state.Select(IsSearch)).AddTo(disposables);
        Leave.Listen(this, disposables, _ => GiveUp());

        Connect();
        if (IsPublicMatch.Value)
            RequestMatch(requestMatchTimeOut);

        session.MatchCancelled.WhereNotNull().Take(1).Listen(this, matchMakingDisposable, _ =>
        {
            privateMatchCancelled.Value = true;
            stateEvents.MatchRequestFail();
        });
        stateEvents.ServerMatchState.Where(match => match != ServerMatchState.None).Listen(this, matchMakingDisposable, _ => hindrance.Value = "");
        session.IsMatchmakingLost.FirstTrue().Listen(this, matchMakingDisposable, _ =>
        {
            hindrance.Value = ScriptLocalization.message_error_server_disconnected;
            stateEvents.MatchRequestFail();
        });
    }

    /// <summary>Whether the matchmaking screen is open, and so reports errors. After that, the match's own screen reports them.</summary>
    public static bool IsOpen => World.Current.Scenes.IsLoaded(MatchScenes.MatchMaking);

    public IReadOnlyReactiveProperty<int> MatchMakingCountdown { get; }

    /// <summary>The number of players who have joined, bots included.</summary>
    public IReadOnlyReactiveProperty<int> PlayerCounter { get; }

    public IReadOnlyReactiveProperty<int> People { get; }

    public IReadOnlyReactiveProperty<int> MaxPlayer { get; }

    public IReadOnlyReactiveProperty<bool> PrivateMatchCancelled => privateMatchCancelled;

    /// <summary>A text that says why the player can't join; empty while there is no reason.</summary>
    public IReadOnlyReactiveProperty<string> Hindrance => hindrance;

    /// <summary>Goes back to the lobby. Enabled until the match is found.</summary>
    public ReactiveCommand Leave { get; }

    public IReadOnlyReactiveProperty<bool> IsPublicMatch { get; }

    public IReadOnlyReactiveProperty<bool> IsMatchCreator { get; }

    private void GiveUp()
    {
        hasLeft = true;
        stateEvents.MatchRequestFail();
        if (IsSearch(state.Value))
            stateEvents.NetworkState.Value = NetworkConnectionState.Disconnected;
    }

    /// <summary>Connects as soon as the server is known, even if the match has not been announced yet.</summary>
    private void Connect() => session.MatchAllocation
        .CombineLatest(session.MatchCreated, (allocation, created) => (
            MatchId: allocation?.MatchId ?? created?.MatchId, Server: created?.MatchServerDetails ?? allocation?.MatchServerDetails))
        .FirstAsync(found => found.Server is not null)
        .SelectMany(found =>
        {
            session.MatchGuid.Value = found.MatchId;
            session.PlayerId.Value = ServiceLocator.Resolve<SessionModel>().SaveGameId.Value;
            var server = found.Server!;
            return WhenPoolsAreReady().SelectMany(_ => ServiceLocator.Resolve<IGameServerManager>().ConnectToGame(server.Host, (int)server.Port, WaitsForServer));
        })
        .Listen(this, matchMakingDisposable, reason => hindrance.Value = reason);

    /// <summary>A server that the command line names is the only one to play on, so the client waits while it is busy.</summary>
    private static bool WaitsForServer => ServiceLocator.Resolve<ConnectionOptions>().Server is not null;

    private static bool IsSearch(ClientState state) => state
        is ClientState.Matchmaking
        or ClientState.Connecting
        or ClientState.Connected
        or ClientState.WaitingForPlayers
        or ClientState.Loading
        or ClientState.Restart;

    private static IObservable<Unit> WhenPoolsAreReady() =>
        PoolManager.HasInstance ? PoolManager.Instance.IsReady.FirstTrue().AsUnit() : Observable.Return(Unit.Default);

    private void RequestMatch(float timeOut)
    {
        var region = GameLiftPinger.GetRegion();
        var loadOut = StarterLoadOut.Describe();
        World.Current.Log.Info($"RequestAndJoinSoloMatch region: {region} loadOut: {Mask(loadOut)}");
        ServiceLocator.Resolve<IMatchmakingApi>()
            .RequestAndJoinSoloMatch(region, loadOut, allocation => session.MatchAllocation.Value = allocation)
            .Subscribe(created => session.MatchCreated.Value = created, Fail)
            .AddTo(matchMakingDisposable);
        World.Current.After(timeOut).Listen(this, matchMakingDisposable, _ => CheckTimeOut(timeOut));
    }

    /// <summary>Hides the session's id, because it proves who the player is, and logs are read by others.</summary>
    private static PlayerLoadOutData Mask(PlayerLoadOutData loadOut) => new(loadOut) { SessionId = loadOut.SessionId.Length > 0 ? "***" : "" };

    /// <summary>
    /// Reports the failure at once, so that the player doesn't have to wait for the time-out. Once the server is known, the client
    /// can join without the matchmaking service.
    /// </summary>
    private void Fail(Exception error)
    {
        World.Current.Log.Exception(error, this);
        if (session.MatchAllocation.Value?.MatchServerDetails is null)
            stateEvents.MatchRequestFail();
    }

    private void CheckTimeOut(float timeOut)
    {
        World.Current.Log.Warning($"RequestAndJoinSoloMatch timed out after {TimeSpan.FromSeconds(timeOut)}");
        var wasNothingHeard = stateEvents.ServerMatchState.Value == ServerMatchState.None && hindrance.Value.Length == 0;
        var isStillSought = state.Value == ClientState.Matchmaking && session is { MatchCreated.Value: null, MatchCancelled.Value: null };
        if (!wasNothingHeard && !isStillSought)
            return;

        World.Current.Log.Info(
            $"[MatchMakingViewModel] {state.Value} {session.MatchCreated.Value} {session.MatchCancelled.Value} {stateEvents.ServerMatchState.Value}");
        stateEvents.MatchRequestFail();
    }
}

/// <summary>Makes the view model of the search, and registers it while the search goes on.</summary>
public sealed class MatchMakingViewModelProvider : ReactiveViewModelProvider<MatchMakingViewModel>
{
    private MatchMakingViewModel? viewModel;

    public required MatchFoundView MatchFoundPanel { get; init; }

    public required PopUpRoute MatchFailPopup { get; init; }

    public required PanelRoute MatchMakingPanelRoute { get; init; }

    /// <summary>Seconds.</summary>
    public float RequestMatchTimeOut { get; init; } = 40;

    public override MatchMakingViewModel ViewModel => viewModel ??= new(
        ServiceLocator.Resolve<MatchMakingModel>(),
        MatchFoundPanel,
        Navigator.Of(Object),
        MatchFailPopup,
        MatchMakingPanelRoute,
        Subscriptions,
        RequestMatchTimeOut);

    protected override void Started()
    {
        MatchFoundPanel.Show(false);
        ServiceLocator.Register(ViewModel);
    }

    protected override void Destroyed()
    {
        if (viewModel is not null)
            ServiceLocator.Unregister(viewModel);
    }
}
