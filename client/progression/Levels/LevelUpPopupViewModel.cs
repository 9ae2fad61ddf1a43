using Borvane.Client.Inventory;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Progression;
using static Borvane.Client.Inventory.InventoryItemViewModel;

namespace Borvane.Client.Progression;

/// <summary>
/// Asks the backend for the next level as soon as the player has enough experience. The player is told after having seen the
/// rewards that brought it.
/// </summary>
public sealed class LevelUpPopupViewModel : IActivatableViewModel, ILevelUpPopupViewModel
{
    /// <summary>The first level that players are told about, as all players begin at level 1.</summary>
    private const int FirstToTell = 2;

    private readonly IPlayerProgressionData progressionData;
    private readonly IInventoryRepository inventory;
    private readonly IItemRarityClientRepository rarities;
    private readonly IPlayerProgressionService playerProgressionService;
    private readonly Navigator navigator;
    private readonly IRoute levelPopupRoute;
    private readonly ReactiveProperty<InventoryItemViewModel> currentReward = new(new InventoryItemViewModel());
    private readonly ReactiveProperty<InventoryItemViewModel> nextReward = new(new InventoryItemViewModel());
    private readonly ReactiveProperty<bool> hasNextReward = new();
    private readonly ReactiveProperty<int> currentLevel = new();
    private int levelledUpTo;

    /// <param name="sceneScopedDisposable">Levels are requested until it is disposed.</param>
    public LevelUpPopupViewModel(
        IRoute levelPopupRoute,
        IPlayerProgressionData progressionData,
        IInventoryRepository inventory,
        IItemRarityClientRepository rarities,
        IPlayerProgressionService playerProgressionService,
        Navigator navigator,
        CompositeDisposable sceneScopedDisposable,
        IRoute playerProgressionRoute)
    {
        this.levelPopupRoute = levelPopupRoute;
        this.progressionData = progressionData;
        this.inventory = inventory;
        this.rarities = rarities;
        this.playerProgressionService = playerProgressionService;
        this.navigator = navigator;
        inventory.WatchCount(progressionData.PathRewardsCurrencyRequirement.CurrencyItemData)
            .CombineLatest(playerProgressionService.PlayerProgression, static (_, progression) => progression is not null)
            .WhereTrue()

            // Filtered before the throttle: in the lobby the old experience is followed at once by the new one, which would be
            // dropped.
            .Where(_ => playerProgressionService.CanLevelUp(out var _, out var _))
            .ThrottleFirst(1)
            .SelectMany(_ => LevelUp())
            .Listen(this, sceneScopedDisposable, static _ => { });
        this.WhenActivated((CompositeDisposable group) =>
        {
            HasLevelledUp = false;
            ShowRewards();
            Close.Listen(this, group, _ => navigator.NavigateBack());
            GoToPlayerProgression.Listen(this, group, _ =>
            {
                ServiceLocator.Resolve<PlayerProgressionViewModel>().EnableAutoSelect();
                navigator.NavigateBack();
                navigator.NavigateToAndReplace(playerProgressionRoute);
            });
        });
    }

    public ViewModelActivator Activator { get; } = new();

    public ReactiveCommand Close { get; } = new();

    public ReactiveCommand GoToPlayerProgression { get; } = new();

    public IReadOnlyReactiveProperty<int> CurrentLevel => currentLevel;

    public IReadOnlyReactiveProperty<InventoryItemViewModel> CurrentReward => currentReward;

    public IReadOnlyReactiveProperty<InventoryItemViewModel> NextReward => nextReward;

    /// <summary>False at the last level.</summary>
    public IReadOnlyReactiveProperty<bool> HasNextReward => hasNextReward;

    /// <summary>Whether there is a new level that the player has not seen yet.</summary>
    public bool HasLevelledUp { get; private set; }

    public void ShowLevelUpIfNeeded()
    {
        if (HasLevelledUp && levelledUpTo >= FirstToTell)
            ShowLevelUp();
    }

    public IObservable<Unit> ShowLevelUp() => navigator.NavigateTo(levelPopupRoute);

    /// <summary>
    /// A failed request is repeated when the experience changes. If the backend refuses, an earlier answer may have been lost, so
    /// the progress is fetched again.
    /// </summary>
    private IObservable<Unit> LevelUp()
    {
        if (!playerProgressionService.CanLevelUp(out var from, out var to))
            return Observable.Empty<Unit>();

        var log = World.Current.Log;
        log.Info($"[LevelUpPopUpViewModel] Requesting Level From {from} to {to}");
        return playerProgressionService.LevelUp(new() { FromLevel = (uint)from, ToLevel = (uint)to })
            .SelectMany(reply =>
            {
                if (reply.Status != LevelUpStatus.LevelSuccess)
                {
                    log.Warning($"[LevelUpPopUpViewModel] Level up failed with status {reply.Status}");
                    return playerProgressionService.FetchPlayerProgression().AsUnit();
                }

                log.Info($"[LevelUpPopUpViewModel] Levelled to {reply.ToLevel}");
                HasLevelledUp = true;
                levelledUpTo = (int)reply.ToLevel;
                return Observable.Return(Unit.Default);
            })
            .Catch((WebRequestException error) =>
            {
                log.Warning($"[LevelUpPopUpViewModel] {error.Message}");
                return Observable.Empty<Unit>();
            });
    }

    private void ShowRewards()
    {
        var rewards = progressionData.PathRewards.PathRewardList;

        // A newer backend may know more levels than this program.
        currentLevel.Value = Math.Clamp(inventory.CountOf(progressionData.LevelCurrency), 1, rewards.Count);
        Show(currentReward, rewards[currentLevel.Value - 1]);
        hasNextReward.Value = currentLevel.Value < rewards.Count;
        if (hasNextReward.Value)
            Show(nextReward, rewards[currentLevel.Value]);
    }

    private void Show(ReactiveProperty<InventoryItemViewModel> cell, in PathRewardQuantity reward)
    {
        cell.Value.SetItem(null, reward.ItemData, QuantityFormat.XPrefix, reward.Quantity, targetQuantity: 0, percentage: 0, rarities);
        cell.SetValueAndForceNotify(cell.Value);
    }
}

/// <summary>Makes the view model that requests levels. It lives as long as the lobby.</summary>
public sealed class LevelUpPopupViewModelProvider : ReactiveViewModelProvider<LevelUpPopupViewModel>
{
    private readonly CompositeDisposable sceneScopedDisposable = [];
    private LevelUpPopupViewModel? viewModel;

    public required PopUpRoute PopUpRoute { get; init; }

    public required Route PlayerProgressionRoute { get; init; }

    public override LevelUpPopupViewModel ViewModel => viewModel!;

    protected override void Created()
    {
        viewModel = new(
            PopUpRoute,
            ServiceLocator.Resolve<IPlayerProgressionData>(),
            ServiceLocator.Resolve<IInventoryRepository>(),
            ServiceLocator.Resolve<IItemRarityClientRepository>(),
            ServiceLocator.Resolve<IPlayerProgressionService>(),
            Navigator.Of(Object),
            sceneScopedDisposable,
            PlayerProgressionRoute);
        ServiceLocator.Register<ILevelUpPopupViewModel>(viewModel);
    }

    protected override void Destroyed()
    {
        ServiceLocator.Unregister<ILevelUpPopupViewModel>(viewModel!);
        sceneScopedDisposable.Dispose();
    }
}
