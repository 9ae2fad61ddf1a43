using Borvane.Client.Flow.State;
using Borvane.Client.Ui.Look;
using Borvane.Game.Core;

namespace Borvane.Client.Ui;

/// <summary>Covers the match until it is about to begin.</summary>
public sealed class MatchLoadingView : Component
{
    private static readonly Timeline Away = new Timeline(0.4f).Move<Widget>("", 0, 0.4f, (all, part) => all.Opacity = 1 - part);

    /// <summary>All of it.</summary>
    public required Widget LoadingView { get; init; }

    public required Director TimelineDirector { get; init; }

    /// <summary>Plays as it goes.</summary>
    public required Timeline BuildOut { get; init; }

    /// <summary>Goes at once, so that the match is seen behind the rest.</summary>
    public required Widget BgImage { get; init; }

    /// <summary>Builds it.</summary>
    public static MatchLoadingView AddTo(Widget screen)
    {
        var all = screen.Add(new Stack { Width = Length.Fill, Height = Length.Fill }, "match loading");
        var background = all.Add(new NightSky { Width = Length.Fill, Height = Length.Fill });
        all.Add(new Logo { Anchor = At.Top, Offset = new(0, -34) });
        all.AddLabel(Letters.Huge, ScriptTerms.match_found_label);
        return screen.Object.Add(new MatchLoadingView
        {
            LoadingView = all,
            BgImage = background,
            TimelineDirector = all.Object.Add(new Director()),
            BuildOut = Away,
        });
    }

    /// <summary>It goes when the countdown falls below this many seconds.</summary>
    public int HideThreshold { get; init; } = 5;

    protected override void Created()
    {
        LoadingView.Object.IsActive = true;
        var countdown = ServiceLocator.Resolve<MatchSessionModel>().MatchStartCountdown.StartWith(0).Pairwise();
        ServiceLocator.Resolve<IClientStateMachine>().State
            .CombineLatest(countdown, IsDue)
            .FirstTrue()
            .SelectMany(_ => Hide())
            .Listen(this, _ => LoadingView.Object.IsActive = false);
    }

    private bool IsDue(ClientState state, (int Previous, int Current) countdown) =>
        state.IsMatchStarted() || state == ClientState.WaitingToStart && countdown.Previous >= 1 && countdown.Current < HideThreshold;

    private IObservable<Unit> Hide()
    {
        BgImage.IsEnabled = false;
        TimelineDirector.Play(BuildOut);
        return TimelineDirector.HasCompletedAsync();
    }
}
