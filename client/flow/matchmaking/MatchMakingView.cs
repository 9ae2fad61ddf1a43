using Borvane.Client.Ui;

namespace Borvane.Client.Flow.Matchmaking;

/// <summary>Shows how full the match is and when it starts, or why the player can't join. The player can go back.</summary>
public sealed class MatchMakingView : DynamicSelectableView<MatchMakingViewModel>, ICancellable
{
    private const string TIME_REMAINING_PARAM = "TIME_REMAINING";
    private const string PLAYERS_PARAM = "PLAYERS";
    private const string BOTS_PARAM = "BOTS";

    /// <summary>Milliseconds between two steps of the player counter, even if several players join at once.</summary>
    private const int COUNTER_UPDATE_INTERVAL = 100;

    private readonly ReactiveProperty<int> shownPlayers = new(0);

    public required Label MatchCountDownText { get; init; }

    public required Label PlayerCounterText { get; init; }

    /// <summary>How many of the players are people.</summary>
    public required Label PeopleText { get; init; }

    public required Label WaitingText { get; init; }

    public required Button LeaveButton { get; init; }

    /// <summary>Selects no button, so that pressing Play twice doesn't leave the search.</summary>
    protected override SceneObject DefaultSelectable => Object;

    public bool Cancel() => IsInteractable && ViewModel!.Leave.Execute();

    protected override void Created()
    {
        base.Created();
        MatchCountDownText.Object.IsActive = PlayerCounterText.Object.IsActive = PeopleText.Object.IsActive = WaitingText.Object.IsActive = false;
        WhenInteractable((search, group) =>
        {
            // A popup over this screen says why no match was found, so this text would only repeat it.
            WaitingText.Opacity = 1;
            group.Add(Disposable.Create(() => WaitingText.Opacity = 0));
            search.IsPublicMatch
                .CombineLatest(search.IsMatchCreator, search.MatchMakingCountdown, (isPublic, isCreator, countdown) => isPublic || isCreator || countdown > 0)
                .Listen(this, group, ShowWhatIsAwaited);
        });
        WhenActivated((search, group) =>
        {
            search.MatchMakingCountdown.Listen(this, group, ShowCountdown);
            World.Every(COUNTER_UPDATE_INTERVAL / 1000.0)
                .Listen(this, group, _ => shownPlayers.Value = Math.Min(shownPlayers.Value + 1, search.PlayerCounter.Value));
            search.Leave.BindTo(LeaveButton).AddTo(group);
            search.Hindrance.Skip(1).Listen(this, group, Explain);
            search.People.CombineLatest(shownPlayers, (people, shown) => (people, shown)).Listen(this, group, count =>
            {
                var people = Math.Min(count.people, count.shown);
                PeopleText.Set(PLAYERS_PARAM, $"{people}");
                PeopleText.Set(BOTS_PARAM, $"{count.shown - people}");
                PeopleText.Object.IsActive |= people > 0;
            });
            shownPlayers.CombineLatest(search.MaxPlayer, (shown, most) => (shown, most)).Listen(this, group, count =>
            {
                PlayerCounterText.Text = $"{count.shown} / {count.most}";
                PlayerCounterText.Object.IsActive |= count is { shown: > 0, most: > 0 };
            });
        });
    }

    /// <param name="isUnderWay">Whether players are joining. If not, the host of a private match has to start it.</param>
    private void ShowWhatIsAwaited(bool isUnderWay)
    {
        WaitingText.Term = isUnderWay || WaitingText.Object.IsActive ? ScriptTerms.match_making_label_waiting : ScriptTerms.ui_private_match_waiting_for_host;
        WaitingText.Object.IsActive = true;
    }

    private void Explain(string hindrance)
    {
        if (hindrance.Length > 0)
            WaitingText.Text = hindrance;
        else
            WaitingText.Term = ScriptTerms.match_making_label_waiting;
    }

    private void ShowCountdown(int seconds)
    {
        MatchCountDownText.Set(TIME_REMAINING_PARAM, $"{seconds}");
        MatchCountDownText.Object.IsActive |= seconds > 0;
    }
}

/// <summary>Tells the player that the match was found.</summary>
public sealed class MatchFoundView : Component
{
    public required Widget Parent { get; init; }

    /// <summary>The panel of the search; hidden once the match is found.</summary>
    public required Widget Search { get; init; }

    public void Show(bool isShown)
    {
        Parent.Object.IsActive = isShown;
        Search.Opacity = isShown ? 0 : 1;
    }
}
