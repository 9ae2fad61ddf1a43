using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;

namespace Borvane.Client.Progression;

/// <summary>How far the player is on a path of levels, and the way to it. Level and experience are counted in the bag.</summary>
public abstract class AbstractPathNextMilestoneViewModel : IActivatableViewModel
{
    private readonly ReactiveProperty<ItemData?> levelItemData = new();
    private readonly ReactiveProperty<CurrencyRequirementData?> xpRequirementData = new();

    /// <param name="replaceRoute">Whether the path takes the place of the screen that leads to it.</param>
    protected AbstractPathNextMilestoneViewModel(IInventoryRepository inventory, Navigator navigator, IRoute route, bool replaceRoute)
    {
        this.WhenActivated((CompositeDisposable group) =>
        {
            var requirement = xpRequirementData.WhereNotNull();
            var level = new ReactiveProperty<int>(levelItemData.WhereNotNull().Select(inventory.WatchCount).Switch()).AddTo(group);
            Level = level;
            CurrentXp = new ReactiveProperty<int>(requirement.Select(xp => inventory.WatchCount(xp.CurrencyItemData)).Switch()).AddTo(group);
            NextXp = new ReactiveProperty<int>(level.CombineLatest(requirement, (reached, xp) => xp.CurrencyRequirements.XpOfLevel(reached))).AddTo(group);
            var isAtEnd = level.CombineLatest(requirement, (reached, xp) => reached >= xp.CurrencyRequirements.Count);
            IsMaxLevel = new ReactiveProperty<bool>(isAtEnd, false).AddTo(group);
            GoToRoute.Listen(this, group, _ => HandleGoToRoute(navigator, replaceRoute, route));
        });
    }

    public ViewModelActivator Activator { get; } = new();

    /// <summary>A new one at each activation, as the next three. It is silent until the path is known.</summary>
    public IReadOnlyReactiveProperty<int> Level { get; private set; } = new ReactiveProperty<int>();

    /// <summary>Earned since the level began.</summary>
    public IReadOnlyReactiveProperty<int> CurrentXp { get; private set; } = new ReactiveProperty<int>();

    /// <summary>What the whole level takes.</summary>
    public IReadOnlyReactiveProperty<int> NextXp { get; private set; } = new ReactiveProperty<int>();

    public IReadOnlyReactiveProperty<bool> IsMaxLevel { get; private set; } = new ReactiveProperty<bool>();

    public ReactiveCommand GoToRoute { get; } = new();

    /// <summary>Whether something waits to be claimed there.</summary>
    public abstract IReadOnlyReactiveProperty<bool> HasNotification { get; protected set; }

    protected void SetXpAndLevelData(CurrencyRequirementData? currencyRequirementData, ItemData? levelItem)
    {
        xpRequirementData.Value = currencyRequirementData;
        levelItemData.Value = levelItem;
    }

    protected virtual IObservable<Unit> HandleGoToRoute(Navigator navigator, bool replaceRoute, IRoute route) =>
        replaceRoute ? navigator.NavigateToAndReplace(route) : navigator.NavigateTo(route);
}
