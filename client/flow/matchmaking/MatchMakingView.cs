using Borvane.Client.Ui;

namespace Borvane.Client.Flow.Matchmaking;

/// <summary>Shows how full the match is, and when it starts.</summary>
public sealed class MatchMakingView : ReactiveView<MatchMakingViewModel>
{
    private const string TIME_REMAINING_PARAM = "TIME_REMAINING";

    /// <summary>Milliseconds after which the next player is counted, though several came at once.</summary>
    private const int COUNTER_UPDATE_INTERVAL = 100;

    private readonly ReactiveProperty<int> shownPlayers = new(0);

    public required Label MatchCountDownText { get; init; }

    public required Label PlayerCounterText { get; init; }

    public required Label WaitingText { get; init; }

    protected override void Created()
    {
        base.Created();
        MatchCountDownText.Object.IsActive = PlayerCounterText.Object.IsActive = WaitingText.Object.IsActive = false;
        WhenInteractable((search, group) => search.IsPublicMatch
            .CombineLatest(search.IsMatchCreator, search.MatchMakingCountdown, (isPublic, isCreator, countdown) => isPublic || isCreator || countdown > 0)
            .Listen(this, group, ShowWhatIsAwaited));
        WhenActivated((search, group) =>
        {
            search.MatchMakingCountdown.Listen(this, group, ShowCountdown);
            World.Every(COUNTER_UPDATE_INTERVAL / 1000.0).Listen(this, group, _ =>
            {
                if (shownPlayers.Value < search.PlayerCounter.Value)
                    shownPlayers.Value++;
            });
            shownPlayers.CombineLatest(search.MaxPlayer, (shown, most) => (shown, most)).Listen(this, group, count =>
            {
                PlayerCounterText.Text = $"{count.shown} / {count.most}";
                PlayerCounterText.Object.IsActive |= count is { shown: > 0, most: > 0 };
            });
        });
    }

    /// <param name="isUnderWay">Players come by themselves; else the host of a private match has to begin.</param>
    private void ShowWhatIsAwaited(bool isUnderWay)
    {
        WaitingText.Term = isUnderWay || WaitingText.Object.IsActive ? ScriptTerms.match_making_label_waiting : ScriptTerms.ui_private_match_waiting_for_host;
        WaitingText.Object.IsActive = true;
    }

    private void ShowCountdown(int seconds)
    {
        MatchCountDownText.Set(TIME_REMAINING_PARAM, $"{seconds}");
        MatchCountDownText.Object.IsActive |= seconds > 0;
    }
}

/// <summary>Says that the match is there.</summary>
public sealed class MatchFoundView : Component
{
    public required Widget Parent { get; init; }

    /// <summary>What told of the search, and has nothing more to say.</summary>
    public required Widget Search { get; init; }

    public void Show(bool isShown)
    {
        Parent.Object.IsActive = isShown;
        Search.Opacity = isShown ? 0 : 1;
    }
}
