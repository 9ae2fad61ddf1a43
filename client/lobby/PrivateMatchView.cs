using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using ResponseStatus = Borvane.Protocol.Matchmaking.JoinPrivateMatchResponse.Types.Status;
using ResultStatus = Borvane.Protocol.Matchmaking.JoinPrivateMatchResult.Types.Status;

namespace Borvane.Client.Lobby;

/// <summary>Takes the code of a private match, and shows the result of joining it.</summary>
public sealed class PrivateMatchView : SelectableView<PrivateMatchModel, PrivateMatchModelViewProvider>, ICancellable
{
    public const int REQUIRED_INPUT_LENGTH = 6;

    public required Button JoinAsPlayerButton { get; init; }

    public required Button JoinAsSpectatorButton { get; init; }

    public required Button CreateMatchButton { get; init; }

    public required Button CloseButton { get; init; }

    public required TextInput MatchCodeField { get; init; }

    public required Label JoinMatchResponseText { get; init; }

    public bool Cancel()
    {
        CloseButton.Use();
        return true;
    }

    protected override void Created()
    {
        base.Created();
        CreateMatchButton.Object.IsActive = JoinAsSpectatorButton.Object.IsActive = false;
        WhenActivated((panel, group) =>
        {
            MatchCodeField.Values.Listen(this, group, text => panel.MatchCode.Value = text.Trim());
            MatchCodeField.Confirmed.Listen(this, group, _ =>
            {
                if (JoinAsPlayerButton.Reacts)
                    World.Selection.Select(JoinAsPlayerButton.Object);
            });
            CloseButton.Clicked.Listen(this, group, _ => Navigator.Of(Object).NavigateBack());
            panel.CreateMatchCommand.BindTo(CreateMatchButton).AddTo(group);
            Bind(panel, panel.JoinMatchAsPlayer, JoinAsPlayerButton, ResultStatus.ErrorPlayersFull, group);
            Bind(panel, panel.JoinMatchAsSpectator, JoinAsSpectatorButton, ResultStatus.ErrorSpectatorsFull, group);
            panel.MatchCode.Where(code => code.Length != REQUIRED_INPUT_LENGTH).Listen(this, group, _ => Forget(panel));
            panel.JoinMatchResponseStatus.CombineLatest(panel.JoinMatchResultStatus, Explain).Listen(this, group, Say);
            panel.CanCreateMatch.Listen(this, group, can => CreateMatchButton.Object.IsActive = can);
            panel.CanJoinAsSpectator.Listen(this, group, can => JoinAsSpectatorButton.Object.IsActive = can);
            panel.IsWaitingToJoin.WhereTrue().Listen(this, group, _ =>
            {
                JoinMatchResponseText.Term = ScriptTerms.private_match_waiting_to_join;
                JoinMatchResponseText.Color = Palette.Soft;
            });
            ViewModelProvider!.IsCovered.Skip(1).Listen(this, group, Cover);
            panel.IsWaitingForResponse.Listen(this, group, isWaiting => CreateMatchButton.IsBusy = isWaiting);
            group.Add(Disposable.Create(() => MatchCodeField.Text = ""));
        });
    }

    private static string Explain(ResponseStatus response, ResultStatus result) =>
        PrivateMatchTerms.GetErrorStatusTerm(response) is { Length: > 0 } refused ? refused : PrivateMatchTerms.GetErrorStatusTerm(result);

    /// <summary>Enables a join button when its command can run and the code is complete.</summary>
    private void Bind(PrivateMatchModel panel, ReactiveCommand join, Button button, ResultStatus isFull, CompositeDisposable group)
    {
        join.CanExecute
            .CombineLatest(panel.MatchCode, panel.JoinMatchResultStatus, (can, code, status) =>
                can && code.Length == REQUIRED_INPUT_LENGTH && status != ResultStatus.ErrorUnknown && status != isFull)
            .Listen(this, group, may => button.IsInteractable = may);
        button.Clicked.Listen(this, group, _ => join.Execute());
    }

    /// <summary>Disables the panel while a popup covers it. Afterwards the keys work on the panel again.</summary>
    private void Cover(bool isCovered)
    {
        if (isCovered)
            DisableInteraction();
        else
            EnableInteraction();
    }

    /// <summary>Another code may be tried, so the last result doesn't count any more.</summary>
    private static void Forget(PrivateMatchModel panel)
    {
        panel.NewCode.Value = true;
        panel.JoinMatchResponseStatus.Value = ResponseStatus.Success;
        panel.JoinMatchResultStatus.Value = ResultStatus.Success;
    }

    private void Say(string term)
    {
        JoinMatchResponseText.Text = "";
        if (term.Length > 0)
            JoinMatchResponseText.Term = term;

        JoinMatchResponseText.Color = term.Length > 0 ? Palette.Tile : Palette.Soft;
    }
}

/// <summary>Makes and registers the panel's view model.</summary>
public sealed class PrivateMatchModelViewProvider : ReactiveViewModelProvider<PrivateMatchModel>
{
    private PrivateMatchModel? viewModel;

    /// <summary>The navigator of the popups over the panel.</summary>
    public required NavigatorViewModelProvider SubNavigator { get; init; }

    public required Route CreateMatchRoute { get; init; }

    public required GenericPopupViewModelProvider GenericPopupViewModelProvider { get; init; }

    public override PrivateMatchModel ViewModel => viewModel ??= Make();

    /// <summary>Whether one of these popups is open.</summary>
    public IObservable<bool> IsCovered => CreateMatchRoute.IsActivated
        .CombineLatest(GenericPopupViewModelProvider.PopUpRoute.IsActivated, (isMatchShown, isWordShown) => isMatchShown || isWordShown)
        .DistinctUntilChanged();

    protected override void Destroyed()
    {
        if (viewModel is not null)
            ServiceLocator.Unregister(viewModel);
    }

    private PrivateMatchModel Make()
    {
        var made = new PrivateMatchModel(
            ServiceLocator.Resolve<LobbyViewModel>().HasMapLoaded, CreateMatchRoute, SubNavigator.ViewModel, GenericPopupViewModelProvider.ViewModel, Subscriptions);
        ServiceLocator.Register(made);
        return made;
    }
}
