using Borvane.Client.Flow.Matchmaking;
using Borvane.Client.Ui;
using Borvane.Game.Core;

namespace Borvane.Client.Lobby;

/// <summary>The private match that the player has created. The player waits for friends, and joins or cancels it.</summary>
public sealed class CreateMatchPopupModel : PopUpViewModel
{
    public CreateMatchPopupModel(IObservable<bool> hasMapLoaded, IRoute route, PrivateMatchModel panel, Navigator navigator, CompositeDisposable disposables)
        : base(route)
    {
        Panel = panel;
        var isFree = hasMapLoaded.And(IsWaitingForResponse.Select(isWaiting => !isWaiting));
        JoinMatchAsPlayer = new(isFree);
        JoinMatchAsSpectator = new(isFree);
        JoinMatchAsPlayer.Listen(this, disposables, _ => Join(isSpectator: false, disposables));
        JoinMatchAsSpectator.Listen(this, disposables, _ => Join(isSpectator: true, disposables));
        CancelMatch.Do(_ => IsWaitingForResponse.Value = true)
            .Select(_ => ServiceLocator.Resolve<IMatchmakingApi>().RequestCancelPrivateMatch(panel.CreatorMatchCode.Value))
            .Switch()
            .Listen(this, disposables, _ =>
            {
                panel.EndRequests();
                ServiceLocator.Resolve<MatchSessionModel>().Reset();
                navigator.Reset();
            });
        this.WhenActivated((CompositeDisposable _) => IsWaitingForResponse.Value = false);
    }

    public ReactiveCommand JoinMatchAsPlayer { get; }

    public ReactiveCommand JoinMatchAsSpectator { get; }

    /// <summary>Always enabled, even while the player waits for an answer.</summary>
    public ReactiveCommand CancelMatch { get; } = new();

    public ReactiveProperty<bool> IsWaitingForResponse { get; } = new();

    /// <summary>Has the match's code and the number of players.</summary>
    public PrivateMatchModel Panel { get; }

    private void Join(bool isSpectator, CompositeDisposable disposables)
    {
        IsWaitingForResponse.Value = true;
        Panel.JoinMatch(
            isSpectator,
            Panel.CreatorMatchCode.Value,
            response => Explain(PrivateMatchTerms.GetErrorStatusTerm(response), disposables),
            result => Explain(PrivateMatchTerms.GetErrorStatusTerm(result), disposables));
    }

    private void Explain(string term, CompositeDisposable disposables)
    {
        if (term.Length == 0)
            return;

        IsWaitingForResponse.Value = false;
        Panel.HandleErrorPopup(term).Subscribe().AddTo(disposables);
    }
}

/// <summary>Makes the view model of the player's own match.</summary>
public sealed class CreateMatchPopupModelProvider : PopupViewModelProvider<CreateMatchPopupModel>
{
    protected override CreateMatchPopupModel Make() => new(
        ServiceLocator.Resolve<LobbyViewModel>().HasMapLoaded,
        PopUpRoute,
        ServiceLocator.Resolve<PrivateMatchModel>(),
        Navigator.Of(Object),
        Subscriptions);
}

/// <summary>Shows the match's code for friends, and how many have joined.</summary>
public sealed class CreateMatchPopupView : SelectableView<CreateMatchPopupModel, CreateMatchPopupModelProvider>, ICancellable
{
    public required Button JoinAsSpectator { get; init; }

    public required Button JoinAsPlayer { get; init; }

    public required Button CancelMatch { get; init; }

    public required Label MatchId { get; init; }

    public required Label PlayerCount { get; init; }

    public required Label SpectatorCount { get; init; }

    public required CopyTextUi CopyMatchCode { get; init; }

    /// <summary>Cancels the match, because it can't go on without its creator.</summary>
    public bool Cancel()
    {
        CancelMatch.Use();
        return true;
    }

    protected override void Created()
    {
        base.Created();
        CopyMatchCode.OnClickCallback += () => World.Clipboard.Text = MatchId.Text;
        WhenActivated((popup, group) =>
        {
            popup.JoinMatchAsPlayer.BindTo(JoinAsPlayer).AddTo(group);
            popup.JoinMatchAsSpectator.BindTo(JoinAsSpectator).AddTo(group);
            popup.CancelMatch.BindTo(CancelMatch).AddTo(group);
            var match = popup.Panel;
            match.CreatorMatchCode.SubscribeToText(MatchId).AddTo(group);
            match.PlayerCount.CombineLatest(match.MaxPlayerCount, Write).SubscribeToText(PlayerCount).AddTo(group);
            match.SpectatorCount.CombineLatest(match.MaxSpectatorCount, Write).SubscribeToText(SpectatorCount).AddTo(group);
        });
    }

    private static string Write(uint count, uint most) => count == 0 && most == 0 ? "-/-" : $"{count}/{most}";
}
