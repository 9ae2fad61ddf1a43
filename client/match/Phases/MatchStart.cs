using Borvane.Client.Av;
using Borvane.Client.Flow.State;
using Borvane.Client.Ui;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Phases;

/// <summary>Shows the countdown to the start once, and closes a second after the start.</summary>
public sealed class MatchStartViewModel : PanelViewModel
{
    private const double SecondsAfterStart = 1;

    public MatchStartViewModel(Navigator navigator, IRoute route, CompositeDisposable disposables)
        : base(navigator)
    {
        var state = ServiceLocator.Resolve<IClientStateMachine>().State;
        state.FirstAsync(present => present == ClientState.WaitingToStart)
            .SelectMany(_ => MatchStartCountdown.FirstAsync(seconds => seconds > 0))
            .Listen(this, disposables, _ => navigator.NavigateTo(route));
        this.WhenActivated((CompositeDisposable group) => state
            .Where(present => present != ClientState.WaitingToStart)
            .SelectMany(_ => World.Current.After(SecondsAfterStart))
            .Where(_ => navigator.CurrentRoute.Value == route)
            .Listen(this, group, _ => navigator.Reset()));
    }

    /// <summary>Seconds; 0 or less once the match has begun.</summary>
    public IReadOnlyReactiveProperty<int> MatchStartCountdown { get; } = ServiceLocator.Resolve<MatchSessionModel>().MatchStartCountdown;
}

/// <summary>Makes the countdown's view model.</summary>
public sealed class MatchStartViewModelProvider : ReactiveViewModelProvider<MatchStartViewModel>
{
    public required Route Route { get; init; }

    public override MatchStartViewModel ViewModel =>
        field ??= new(Navigator.Of(Object), Route, Subscriptions);

    protected override void Started() => _ = ViewModel;
}

/// <summary>Shows each second of the countdown with an animation.</summary>
public sealed class MatchStartView : ReactiveView<MatchStartViewModel>
{
    /// <summary>The number of last seconds that also have a sound.</summary>
    private const int LastSeconds = 3;

    public required Label Countdown { get; init; }

    public required Director Director { get; init; }

    public required Timeline Beat { get; init; }

    protected override void Created()
    {
        base.Created();
        WhenActivated((start, group) => start.MatchStartCountdown.Listen(this, group, seconds =>
        {
            if (seconds > 0)
                Countdown.Text = $"{seconds}";
            else
                Countdown.Term = ScriptTerms.ui_match_start_go;

            if (seconds <= LastSeconds)
                (seconds > 0 ? Cue.Count : Cue.Go).Play();

            Director.Time = 0;
            Director.Play(Beat);
        }));
    }
}
