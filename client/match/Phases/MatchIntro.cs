using Borvane.Client.Flow.State;
using Borvane.Client.Ui;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Phases;

/// <summary>Shows the match's intro once, for a while.</summary>
public sealed class MatchIntroViewModel : PanelViewModel
{
    /// <param name="duration">Seconds.</param>
    public MatchIntroViewModel(Navigator navigator, IRoute route, float duration, CompositeDisposable disposables)
        : base(navigator) => ServiceLocator.Resolve<IClientStateMachine>().State
            .FirstAsync(state => state == ClientState.Intro)
            .Do(_ => navigator.NavigateTo(route))
            .SelectMany(_ => World.Current.After(duration))
            .Listen(this, disposables, _ =>
            {
                // Players who have to wait for others would see it all that time.
                navigator.Close(route);
                ServiceLocator.Resolve<IStateEvents>().CompleteMatchIntro();
            });
}

/// <summary>Makes the view model of the intro.</summary>
public sealed class MatchIntroViewModelProvider : ReactiveViewModelProvider<MatchIntroViewModel>
{
    public required Route Route { get; init; }

    /// <summary>Seconds.</summary>
    public required float MatchIntroDuration { get; init; }

    public override MatchIntroViewModel ViewModel =>
        field ??= new(Navigator.Of(Object), Route, MatchIntroDuration, Subscriptions);

    protected override void Started() => _ = ViewModel;
}
