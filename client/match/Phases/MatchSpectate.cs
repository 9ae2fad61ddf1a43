using Borvane.Client.Flow.State;
using Borvane.Client.Ui;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Phases;

/// <summary>Shows a defeated player first who the killer is, and then the players who are left, with a panel for each.</summary>
public sealed class MatchSpectateViewModel : PanelViewModel
{
    private const double WAIT_FOR_ANIMATION_COMPLETE_DELAY = 2;

    private readonly IReadOnlyReactiveProperty<ClientState> state = ServiceLocator.Resolve<IClientStateMachine>().State;

    public MatchSpectateViewModel(
        Navigator navigator, Navigator subNavigator, IRoute route, IRoute startSpectateRoute, IRoute spectatingRoute, CompositeDisposable disposables)
        : base(navigator)
    {
        var events = ServiceLocator.Resolve<IStateEvents>();
        QuitSpectateCommand.Listen(this, disposables, _ => events.EndSpectate());
        state.FirstAsync(present => present.IsSpectating())
            .SelectMany(_ => events.JoinAsSpectator.Value ? Observable.Return(0L) : World.Current.After(WAIT_FOR_ANIMATION_COMPLETE_DELAY))
            .Where(_ => state.Value.IsSpectating())
            .Listen(this, disposables, _ => navigator.NavigateTo(route));
        this.WhenActivated((CompositeDisposable group) => state.Listen(this, group, present =>
        {
            if (present.IsSpectating())
            {
                subNavigator.NavigateTo(present == ClientState.Spectating ? spectatingRoute : startSpectateRoute);
                return;
            }

            subNavigator.Reset();
            navigator.Reset();
        }));
    }

    public ReactiveCommand QuitSpectateCommand { get; } = new();

    public IObservable<bool> IsSpectating => state.Select(present => present == ClientState.Spectating);
}

/// <summary>Makes the view model of the screen for defeated players.</summary>
public sealed class MatchSpectateViewModelProvider : ReactiveViewModelProvider<MatchSpectateViewModel>
{
    public required Route Route { get; init; }

    public required NavigatorViewModelProvider SubPanelNavigator { get; init; }

    public required Route StartSpectateRoute { get; init; }

    public required Route SpectatingRoute { get; init; }

    public override MatchSpectateViewModel ViewModel => field ??= new(
        Navigator.Of(Object), SubPanelNavigator.ViewModel, Route, StartSpectateRoute, SpectatingRoute, Subscriptions);

    protected override void Started() => _ = ViewModel;
}

/// <summary>Shows the quit button while the player spectates. The keys for going back use it too.</summary>
public sealed class MatchSpectateView : ReactiveView<MatchSpectateViewModel>, ICancellable
{
    public required Button QuitButton { get; init; }

    public bool Cancel()
    {
        QuitButton.Use();
        return true;
    }

    protected override void Created()
    {
        base.Created();
        WhenActivated((spectate, group) =>
        {
            spectate.IsSpectating.Listen(this, group, isSpectating => QuitButton.Object.IsActive = isSpectating);
            spectate.QuitSpectateCommand.BindTo(QuitButton).AddTo(group);
        });
    }
}
