using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;

namespace Borvane.Client.Progression;

/// <summary>The player's progress on a path of levels. Level and experience are items in the inventory.</summary>
public abstract class AbstractPathNextMilestoneViewModel : IActivatableViewModel
{
    private readonly ReactiveProperty<ItemData?> levelItemData = new();
    private readonly ReactiveProperty<CurrencyRequirementData?> xpRequirementData = new();

    /// <param name="replaceRoute">Whether the path's screen replaces the one that opens it.</param>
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

    /// <summary>A new property at each activation, like the next three. Emits nothing until the path is known.</summary>
    public IReadOnlyReactiveProperty<int> Level { get; private set; } = new ReactiveProperty<int>();

    /// <summary>Earned since the level began.</summary>
    public IReadOnlyReactiveProperty<int> CurrentXp { get; private set; } = new ReactiveProperty<int>();

    /// <summary>The experience that the whole level takes.</summary>
    public IReadOnlyReactiveProperty<int> NextXp { get; private set; } = new ReactiveProperty<int>();

    public IReadOnlyReactiveProperty<bool> IsMaxLevel { get; private set; } = new ReactiveProperty<bool>();

    public ReactiveCommand GoToRoute { get; } = new();

    /// <summary>Whether there is a reward to claim on the path.</summary>
    public abstract IReadOnlyReactiveProperty<bool> HasNotification { get; protected set; }

    protected void SetXpAndLevelData(CurrencyRequirementData? currencyRequirementData, ItemData? levelItem)
    {
        xpRequirementData.Value = currencyRequirementData;
        levelItemData.Value = levelItem;
    }

    protected virtual IObservable<Unit> HandleGoToRoute(Navigator navigator, bool replaceRoute, IRoute route) =>
        replaceRoute ? navigator.NavigateToAndReplace(route) : navigator.NavigateTo(route);
}
