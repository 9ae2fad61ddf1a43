namespace Borvane.Client.Progression;

/// <summary>Shows how far the player is in the season, while there is one.</summary>
public sealed class SeasonPassNextMilestoneUi : AbstractPathNextMilestoneView<SeasonPassXpLevelViewModel>
{
    public required Widget ViewContainer { get; init; }

    public override void Setup(SeasonPassXpLevelViewModel viewModel, CompositeDisposable disposables)
    {
        viewModel.HasOngoingSeasonData.Listen(this, disposables, hasSeason => ViewContainer.Object.IsActive = hasSeason);
        base.Setup(viewModel, disposables);
    }
}
