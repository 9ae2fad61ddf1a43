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

/// <summary>Private matches: a player creates one, and everybody who has its code can join it to play or to watch.</summary>
public sealed class PrivateMatchModel : IActivatableViewModel
{
    private const string CreateFlag = "PrivateMatchCreate";
    private const string SpectateFlag = "PrivateMatchSpectate";

    /// <summary>Seconds after which a request without an answer has failed.</summary>
    private const double Patience = 15;

    private readonly MatchSessionModel session = ServiceLocator.Resolve<MatchSessionModel>();
    private readonly Navigator subNavigator;
    private readonly GenericPopupViewModel genericPopupViewModel;

    /// <summary>All requests, until a match is found or matchmaking has failed.</summary>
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

        // Not bound to the lobby's lifetime, as a request goes on while the match replaces the lobby.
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

                // Closing the popup cancels all requests.
                if (state.Value == ClientState.Start)
                    EndRequests();
            }));
        });
    }

    public ViewModelActivator Activator { get; } = new();

    /// <summary>Whether the player was accepted and matchmaking was opened, which then reports errors itself.</summary>
    private bool HasEntered => session.JoinPrivateMatchResponse.Value is not null;

    /// <summary>The command is a new one each time the panel is shown.</summary>
    public ReactiveCommand CreateMatchCommand { get; private set; } = null!;

    public ReactiveCommand JoinMatchAsPlayer { get; }

    public ReactiveCommand JoinMatchAsSpectator { get; }

    /// <summary>The code that the player has typed.</summary>
    public ReactiveProperty<string> MatchCode { get; } = new("");

    /// <summary>The code of the match that the player has created.</summary>
    public ReactiveProperty<string> CreatorMatchCode { get; } = new("");

    public ReactiveProperty<uint> PlayerCount { get; } = new(0);

    public ReactiveProperty<uint> MaxPlayerCount { get; } = new(0);

    public ReactiveProperty<uint> SpectatorCount { get; } = new(0);

    public ReactiveProperty<uint> MaxSpectatorCount { get; } = new(0);

    /// <summary>Whether a match is being created.</summary>
    public ReactiveProperty<bool> IsWaitingForResponse { get; } = new();

    public ReactiveProperty<bool> IsWaitingToJoin { get; } = new();

    /// <summary>Whether the code has changed since the player last tried to join.</summary>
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
    /// Asks to join a match. Both answers are passed on, and the second one opens matchmaking if it is positive. If no answer
    /// comes, an unknown error is passed on.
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

    /// <summary>Cancels all requests, so that a late answer doesn't take the player into a match.</summary>
    public void EndRequests() => matchMakingDisposable.Clear();

    /// <summary>Shows an error. When the player has read it, all popups of the panel close.</summary>
    /// <param name="term">Empty if there was no error.</param>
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

    /// <param name="ownFull">The result when no place is left in the role that the player wants. Another code may work.</param>
    /// <param name="otherFull">The result when no place is left in the other role, which doesn't matter.</param>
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

    /// <summary>Returns the name of a kind of message in the log.</summary>
    private static string NameOf(MessageCase kind) => kind switch
    {
        MessageCase.CreatePrivateMatchResponse => "Created Match",
        MessageCase.PrivateMatchUpdate => "Match Update response",
        MessageCase.JoinPrivateMatchResponse => "Join response",
        MessageCase.JoinPrivateMatchResult => "Join result",
        MessageCase.MatchAllocation => "Allocation response",
        MessageCase.MatchUpdate => "Update response",
        MessageCase.MatchCreated => "Created response",
        MessageCase.PrivateMatchCancelled => "Cancelled response",
        _ => $"{kind}",
    };

    private void Explain(string term) => matchMakingDisposable.Add(HandleErrorPopup(term).Subscribe());

    /// <summary>Handles the messages that follow a request.</summary>
    /// <param name="isDone">Whether the request has succeeded. Until then the next message has to come in time.</param>
    /// <param name="lose">Called if the request fails while the player is still in the lobby.</param>
    private void Follow(IObservable<MatchmakingMessage> request, Action<MatchmakingMessage> handle, Func<bool> isDone, Action lose) => request
        .Timeout(World.Current.After(Patience), _ => isDone() ? Observable.Never<long>() : World.Current.After(Patience))
        .Subscribe(
            message =>
            {
                World.Current.Log.Info($"[PrivateMatch] {NameOf(message.MessageCase)}: {message}");
                handle(message);
            },
            error =>
            {
                World.Current.Log.Exception(error, this);

                // All requests share one connection and would fail too. The player needs only one error message.
                EndRequests();
                if (!HasEntered && error is WebRequestException)
                    ErrorMessageHelper.Explain(error).Subscribe();
                else if (!HasEntered)
                    lose();
                else if (session.MatchAllocation.Value?.MatchServerDetails is null)
                    session.IsMatchmakingLost.Value = true;
            })
        .AddTo(matchMakingDisposable);
}
