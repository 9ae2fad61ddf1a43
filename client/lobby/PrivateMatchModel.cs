using Borvane.Client.Flow.Matchmaking;
using Borvane.Client.Flow.State;
using Borvane.Client.Heroes;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Matchmaking;
using MessageCase = Borvane.Protocol.Matchmaking.MatchmakingMessage.MessageOneofCase;
using ResponseStatus = Borvane.Protocol.Matchmaking.JoinPrivateMatchResponse.Types.Status;
using ResultStatus = Borvane.Protocol.Matchmaking.JoinPrivateMatchResult.Types.Status;

namespace Borvane.Client.Lobby;

/// <summary>Matches among friends: somebody creates one, and whoever has its code plays in it or watches.</summary>
public sealed class PrivateMatchModel : IActivatableViewModel
{
    private const string CreateFlag = "PrivateMatchCreate";
    private const string SpectateFlag = "PrivateMatchSpectate";

    /// <summary>Seconds after which nobody need hope for an answer any more.</summary>
    private const double Patience = 15;

    private readonly MatchSessionModel session = ServiceLocator.Resolve<MatchSessionModel>();
    private readonly Navigator subNavigator;
    private readonly GenericPopupViewModel genericPopupViewModel;

    /// <summary>Every request, until a match is found or the player is back after a failure.</summary>
    private readonly CompositeDisposable matchMakingDisposable = [];

    public PrivateMatchModel(
        IReadOnlyReactiveProperty<bool> hasMapLoaded,
        IRoute createMatchRoute,
        Navigator subNavigator,
        GenericPopupViewModel genericPopupViewModel,
        CompositeDisposable disposables)
    {
        this.subNavigator = subNavigator;
        this.genericPopupViewModel = genericPopupViewModel;
        ServiceLocator.Resolve<IApiService>().FeatureFlags.Listen(this, disposables, flags =>
        {
            CanCreateMatch.Value = flags?.Flags.Contains(CreateFlag) == true;
            CanJoinAsSpectator.Value = CanCreateMatch.Value || flags?.Flags.Contains(SpectateFlag) == true;
            World.Current.Log.Info($"[PrivateMatch] CanCreateMatch: {CanCreateMatch.Value} CanJoinAsSpectator: {CanJoinAsSpectator.Value}");
        });

        // A request goes on while the lobby gives way to the match.
        var state = ServiceLocator.Resolve<IClientStateMachine>().State;
        state
            .FirstAsync(state => state is ClientState.MatchFound or ClientState.FailedConnection)
            .Subscribe(_ => matchMakingDisposable.Clear());

        JoinMatchAsPlayer = new(MayJoin(hasMapLoaded, ResultStatus.ErrorPlayersFull, ResultStatus.ErrorSpectatorsFull, Observable.Return(true)));
        JoinMatchAsSpectator = new(MayJoin(hasMapLoaded, ResultStatus.ErrorSpectatorsFull, ResultStatus.ErrorPlayersFull, CanJoinAsSpectator));
        JoinMatchAsPlayer.Listen(this, disposables, _ => Join(isSpectator: false));
        JoinMatchAsSpectator.Listen(this, disposables, _ => Join(isSpectator: true));
        this.WhenActivated((CompositeDisposable group) =>
        {
            IsWaitingForResponse.Value = IsWaitingToJoin.Value = false;
            ResetFields();
            CreateMatchCommand = new ReactiveCommand(hasMapLoaded.And(CanCreateMatch)).AddTo(group);
            CreateMatchCommand.Listen(this, group, _ => Create(createMatchRoute));
            group.Add(Disposable.Create(() =>
            {
                subNavigator.Reset();

                // Whoever closes the box has changed his mind.
                if (state.Value == ClientState.Start)
                    EndRequests();
            }));
        });
    }

    public ViewModelActivator Activator { get; } = new();

    /// <summary>Whether a join has led on into the search, which tells the rest.</summary>
    private bool HasEntered => session.JoinPrivateMatchResponse.Value is not null;

    /// <summary>A new one each time the panel is shown.</summary>
    public ReactiveCommand CreateMatchCommand { get; private set; } = null!;

    public ReactiveCommand JoinMatchAsPlayer { get; }

    public ReactiveCommand JoinMatchAsSpectator { get; }

    /// <summary>The code that the player has written.</summary>
    public ReactiveProperty<string> MatchCode { get; } = new("");

    /// <summary>The code of the match that he created himself.</summary>
    public ReactiveProperty<string> CreatorMatchCode { get; } = new("");

    public ReactiveProperty<uint> PlayerCount { get; } = new(0);

    public ReactiveProperty<uint> MaxPlayerCount { get; } = new(0);

    public ReactiveProperty<uint> SpectatorCount { get; } = new(0);

    public ReactiveProperty<uint> MaxSpectatorCount { get; } = new(0);

    /// <summary>A match is being created.</summary>
    public ReactiveProperty<bool> IsWaitingForResponse { get; } = new();

    public ReactiveProperty<bool> IsWaitingToJoin { get; } = new();

    /// <summary>The code has changed since the player last tried to join.</summary>
    public ReactiveProperty<bool> NewCode { get; } = new(true);

    public ReactiveProperty<bool> CanCreateMatch { get; } = new(true);

    public ReactiveProperty<bool> CanJoinAsSpectator { get; } = new(true);

    public ReactiveProperty<ResponseStatus> JoinMatchResponseStatus { get; } = new(ResponseStatus.Success);

    public ReactiveProperty<ResultStatus> JoinMatchResultStatus { get; } = new(ResultStatus.Success);

    public void ResetCreatorFields()
    {
        CreatorMatchCode.Value = "";
        PlayerCount.Value = MaxPlayerCount.Value = SpectatorCount.Value = MaxSpectatorCount.Value = 0;
    }

    public void ResetFields()
    {
        ResetCreatorFields();
        MatchCode.Value = "";
        JoinMatchResponseStatus.Value = ResponseStatus.Success;
        JoinMatchResultStatus.Value = ResultStatus.Success;
        NewCode.Value = true;
    }

    /// <summary>
    /// Asks to be let in. Both answers are told; the second one leads into the match. Where none comes, that is told as an answer
    /// too.
    /// </summary>
    public void JoinMatch(bool isSpectator, string matchCode, Action<ResponseStatus>? onJoinResponse = null, Action<ResultStatus>? onJoinResult = null)
    {
        var loadOut = StarterLoadOut.Describe();
        loadOut.IsSpectator = isSpectator;
        Follow(
            ServiceLocator.Resolve<IMatchmakingApi>().RequestAndJoinPrivateMatch(matchCode, loadOut),
            Hear,
            () => HasEntered,
            () => onJoinResponse?.Invoke(ResponseStatus.ErrorUnknown));

        void Hear(MatchmakingMessage message)
        {
            switch (message.MessageCase)
            {
                case MessageCase.JoinPrivateMatchResponse:
                    onJoinResponse?.Invoke(message.JoinPrivateMatchResponse.Status);
                    break;
                case MessageCase.JoinPrivateMatchResult:
                    onJoinResult?.Invoke(message.JoinPrivateMatchResult.Status);
                    if (message.JoinPrivateMatchResult.Status == ResultStatus.Success)
                        Enter(message.JoinPrivateMatchResult);
                    break;
                case MessageCase.MatchAllocation:
                    session.MatchAllocation.Value = message.MatchAllocation;
                    break;
                case MessageCase.MatchCreated:
                    session.MatchCreated.Value = message.MatchCreated;
                    break;
                case MessageCase.PrivateMatchCancelled:
                    session.MatchCancelled.Value = message.PrivateMatchCancelled;
                    break;
            }
        }
    }

    /// <summary>The player has changed his mind: nothing that he asked for takes him anywhere any more.</summary>
    public void EndRequests() => matchMakingDisposable.Clear();

    /// <summary>Says why something did not work. Once that is read, all popups of the panel close.</summary>
    /// <param name="term">Empty when it worked.</param>
    public IObservable<Unit> HandleErrorPopup(string term) => term.Length == 0
        ? Observable.Return(Unit.Default)
        : genericPopupViewModel.ShowPopUp(new()
        {
            Header = ScriptTerms.title_error, Desc = term, IsLocalized = true, PopupActions = GenericPopupActions.Close | GenericPopupActions.Ok,
        }, subNavigator).Take(1).Do(_ => subNavigator.Reset()).AsUnit();

    private void Enter(JoinPrivateMatchResult result)
    {
        if (HasEntered)
            return;

        session.JoinPrivateMatchResponse.Value = result;
        LobbyViewModel.GoToMatchMaking().Subscribe();
    }

    /// <param name="ownFull">The player's own side is full: another code may do.</param>
    /// <param name="otherFull">So is the other, which is nothing to him.</param>
    private IObservable<bool> MayJoin(IObservable<bool> hasMapLoaded, ResultStatus ownFull, ResultStatus otherFull, IObservable<bool> isOffered) => hasMapLoaded
        .CombineLatest(IsWaitingToJoin, isOffered, JoinMatchResultStatus, NewCode, (hasMap, isWaiting, isAllowed, status, isNew) =>
            hasMap && !isWaiting && isAllowed
            && (status == ResultStatus.Success || status == otherFull || (isNew && (status == ownFull || status == ResultStatus.ErrorUnknown))));

    private void Join(bool isSpectator)
    {
        IsWaitingToJoin.Value = true;
        NewCode.Value = false;
        JoinMatch(
            isSpectator,
            MatchCode.Value,
            response =>
            {
                IsWaitingToJoin.Value &= response == ResponseStatus.Success;
                JoinMatchResponseStatus.SetValueAndForceNotify(response);
            },
            result =>
            {
                IsWaitingToJoin.Value &= result == ResultStatus.Success;
                JoinMatchResultStatus.SetValueAndForceNotify(result);
            });
    }

    private void Create(IRoute createMatchRoute)
    {
        ResetCreatorFields();
        IsWaitingForResponse.Value = true;
        Follow(
            ServiceLocator.Resolve<IMatchmakingApi>().CreatePrivateMatch(GameLiftPinger.GetRegion()),
            Hear,
            () => CreatorMatchCode.Value.Length > 0,
            () =>
            {
                IsWaitingForResponse.Value = false;
                Explain(ScriptTerms.private_match_error_unknown);
            });

        void Hear(MatchmakingMessage message)
        {
            IsWaitingForResponse.Value = false;
            if (message.PrivateMatchUpdate is { } update)
            {
                PlayerCount.Value = update.NumPlayers;
                MaxPlayerCount.Value = update.MaxPlayers;
                SpectatorCount.Value = update.NumSpectators;
                MaxSpectatorCount.Value = update.MaxSpectators;
            }
            else if (message.CreatePrivateMatchResponse is { } response)
            {
                CreatorMatchCode.Value = response.PrivateMatchCode;
                if (response.Status == CreatePrivateMatchResponse.Types.Status.Success)
                    subNavigator.NavigateTo(createMatchRoute);
                else
                    Explain(PrivateMatchTerms.GetErrorStatusTerm(response.Status));

                session.CreatePrivateMatchResponse.Value = response;
            }
        }
    }

    private void Explain(string term) => matchMakingDisposable.Add(HandleErrorPopup(term).Subscribe());

    /// <summary>Hears what becomes of a request.</summary>
    /// <param name="isDone">Whether it has brought what it was made for. Until then each word may be the last.</param>
    /// <param name="lose">When nobody answers any more, and the player is still here.</param>
    private void Follow(IObservable<MatchmakingMessage> request, Action<MatchmakingMessage> handle, Func<bool> isDone, Action lose) => request
        .Timeout(World.Current.After(Patience), _ => isDone() ? Observable.Never<long>() : World.Current.After(Patience))
        .Subscribe(
            message =>
            {
                World.Current.Log.Info($"[PrivateMatch] {message}");
                handle(message);
            },
            error =>
            {
                World.Current.Log.Exception(error, this);

                // All go over one connection, and one word about it is enough.
                EndRequests();
                if (!HasEntered)
                    lose();
                else if (session.MatchAllocation.Value?.MatchServerDetails is null)
                    session.IsMatchmakingLost.Value = true;
            })
        .AddTo(matchMakingDisposable);
}
