using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;

namespace Borvane.Client.Progression;

/// <summary>The account's level, and the way to its rewards.</summary>
public sealed class PlayerXpLevelViewModel : AbstractPathNextMilestoneViewModel
{
    public PlayerXpLevelViewModel(
        IInventoryRepository inventory,
        IPlayerProgressionData progressionData,
        Navigator navigator,
        IRoute progressionRoute,
        bool replaceRoute,
        IPlayerProgressionService progressionService)
        : base(inventory, navigator, progressionRoute, replaceRoute)
    {
        SetXpAndLevelData(progressionData.PathRewardsCurrencyRequirement, progressionData.LevelCurrency);
        this.WhenActivated((CompositeDisposable group) => HasNotification = new ReactiveProperty<bool>(
            Level.CombineLatest(progressionService.ClaimRewardsIndexes, static (level, claimed) => claimed.Count < level)).AddTo(group));
    }

    public override IReadOnlyReactiveProperty<bool> HasNotification { get; protected set; } = new ReactiveProperty<bool>();

    protected override IObservable<Unit> HandleGoToRoute(Navigator navigator, bool replaceRoute, IRoute route)
    {
        ServiceLocator.Resolve<PlayerProgressionViewModel>().EnableAutoSelect();
        return base.HandleGoToRoute(navigator, replaceRoute, route);
    }
}

/// <summary>Makes the view model of the level on the player's card.</summary>
public sealed class PlayerXpLevelViewModelProvider : ReactiveViewModelProvider<PlayerXpLevelViewModel>
{
    public required Route PlayerProgressionRoute { get; init; }

    public override PlayerXpLevelViewModel ViewModel => field ??= new(
        ServiceLocator.Resolve<IInventoryRepository>(),
        ServiceLocator.Resolve<IPlayerProgressionData>(),
        Navigator.Of(Object),
        PlayerProgressionRoute,
        replaceRoute: false,
        ServiceLocator.Resolve<IPlayerProgressionService>());
}
