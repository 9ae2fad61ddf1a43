using Borvane.Client.Progression;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;

namespace Borvane.Client.Season;

/// <summary>The level that the player has reached in the season.</summary>
public sealed class SeasonPassXpLevelViewModel : AbstractPathNextMilestoneViewModel, IDisposable
{
    private readonly CompositeDisposable disposables = [];
    private readonly ReactiveProperty<bool> hasOngoingSeasonData = new();

    public SeasonPassXpLevelViewModel(
        IInventoryRepository inventory,
        ISeasonPassRepository seasons,
        ISeasonPassService seasonPassService,
        Navigator navigator,
        IRoute seasonPassRoute,
        bool replaceRoute)
        : base(inventory, navigator, seasonPassRoute, replaceRoute)
    {
        seasonPassService.SeasonPassProgress
            .CombineLatest(seasonPassService.HasActiveSeasonPass, static (progress, isRunning) => (progress, isRunning))
            .Listen(this, disposables, latest =>
            {
                var season = latest.progress is null ? null : seasons.GetValueOrDefault(latest.progress.SeasonPassId);
                hasOngoingSeasonData.Value = season is not null && latest.isRunning;
                if (season is not null)
                    SetXpAndLevelData(season.CurrencyRequirementData, season.LevelCurrencyItemData);
            });
        this.WhenActivated((CompositeDisposable group) => HasNotification = new ReactiveProperty<bool>(
            Level.CombineLatest(seasonPassService.SeasonPassProgress, static (level, progress) => progress is not null
                && (progress.FreePathRewardsClaimedIndexes.Count < level
                    || (progress.PremiumPathPurchased && progress.PremiumPathRewardsClaimedIndexes.Count < level)))).AddTo(group));
    }

    /// <summary>Whether there is a running season that this version of the game knows.</summary>
    public IReadOnlyReactiveProperty<bool> HasOngoingSeasonData => hasOngoingSeasonData;

    public override IReadOnlyReactiveProperty<bool> HasNotification { get; protected set; } = new ReactiveProperty<bool>();

    public void Dispose() => disposables.Dispose();

    protected override IObservable<Unit> HandleGoToRoute(Navigator navigator, bool replaceRoute, IRoute route)
    {
        ServiceLocator.Resolve<SeasonPassPanelViewModel>().EnableAutoSelect();
        return base.HandleGoToRoute(navigator, replaceRoute, route);
    }
}
