using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using ResponseStatus = Borvane.Protocol.Matchmaking.JoinPrivateMatchResponse.Types.Status;
using ResultStatus = Borvane.Protocol.Matchmaking.JoinPrivateMatchResult.Types.Status;

namespace Borvane.Client.Lobby;

/// <summary>Takes the code of a match among friends, and says what becomes of it.</summary>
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

    /// <summary>A button that joins reacts when the command can be executed and the code may be one.</summary>
    private void Bind(PrivateMatchModel panel, ReactiveCommand join, Button button, ResultStatus isFull, CompositeDisposable group)
    {
        join.CanExecute
            .CombineLatest(panel.MatchCode, panel.JoinMatchResultStatus, (can, code, status) =>
                can && code.Length == REQUIRED_INPUT_LENGTH && status != ResultStatus.ErrorUnknown && status != isFull)
            .Listen(this, group, may => button.IsInteractable = may);
        button.Clicked.Listen(this, group, _ => join.Execute());
    }

    /// <summary>What lies under another box can't be used, and has the keys again when that has gone.</summary>
    private void Cover(bool isCovered)
    {
        if (isCovered)
            DisableInteraction();
        else
            EnableInteraction();
    }

    /// <summary>Another code, another try.</summary>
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

/// <summary>Makes the panel's view model, which others find too.</summary>
public sealed class PrivateMatchModelViewProvider : ReactiveViewModelProvider<PrivateMatchModel>
{
    private PrivateMatchModel? viewModel;

    /// <summary>Of the popups over the panel.</summary>
    public required NavigatorViewModelProvider SubNavigator { get; init; }

    public required Route CreateMatchRoute { get; init; }

    public required GenericPopupViewModelProvider GenericPopupViewModelProvider { get; init; }

    public override PrivateMatchModel ViewModel => viewModel ??= Make();

    /// <summary>Whether one of them is there.</summary>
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
