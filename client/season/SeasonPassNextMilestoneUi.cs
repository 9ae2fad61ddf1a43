using Borvane.Client.Progression;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;

namespace Borvane.Client.Season;

/// <summary>Shows the player's progress in the season, while there is one.</summary>
public sealed class SeasonPassNextMilestoneUi : AbstractPathNextMilestoneView<SeasonPassXpLevelViewModel>
{
    private static readonly Color NewSeasonColor = Palette.Honey;
    private static readonly Color OngoingSeasonColor = Color.White;

    private bool hasNewSeason;

    public required Widget ViewContainer { get; init; }

    public required Label ProgressLabel { get; init; }

    public override void Setup(SeasonPassXpLevelViewModel viewModel, CompositeDisposable disposables)
    {
        viewModel.HasOngoingSeasonData.Listen(this, disposables, hasSeason => ViewContainer.Object.IsActive = hasSeason);
        base.Setup(viewModel, disposables);

        // A season counts as new until the player has claimed its first rewards.
        var session = ServiceLocator.Resolve<IPlayerSessionModel>();
        viewModel.HasNotification.Listen(this, disposables, hasRewards =>
        {
            if (hasNewSeason && !hasRewards)
                session.ClearPreviousSeasonExpired();

            hasNewSeason = hasRewards && session.HasPreviousSeasonExpired();
            ProgressLabel.Term = hasNewSeason ? ScriptTerms.season_pass_new_season_title : ScriptTerms.btn_season_pass;
            ProgressLabel.Color = hasNewSeason ? NewSeasonColor : OngoingSeasonColor;
        });
    }
}
