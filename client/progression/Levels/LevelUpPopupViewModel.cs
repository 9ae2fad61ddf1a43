using Borvane.Client.Inventory;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Progression;
using static Borvane.Client.Inventory.InventoryItemViewModel;

namespace Borvane.Client.Progression;

/// <summary>
/// Has the account's level raised as soon as there is enough experience, and tells the player of it when he has seen what brought
/// it.
/// </summary>
public sealed class LevelUpPopupViewModel : IActivatableViewModel, ILevelUpPopupViewModel
{
    /// <summary>Everybody begins with the first.</summary>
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

    /// <param name="sceneScopedDisposable">Until it ends levels are raised.</param>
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

            // What brings no level must not keep back what does: in the lobby the old experience is followed at once by the new.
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

    /// <summary>Nothing follows the last level.</summary>
    public IReadOnlyReactiveProperty<bool> HasNextReward => hasNextReward;

    /// <summary>Whether there is a level of which the player has not heard.</summary>
    public bool HasLevelledUp { get; private set; }

    public void ShowLevelUpIfNeeded()
    {
        if (HasLevelledUp && levelledUpTo >= FirstToTell)
            ShowLevelUp();
    }

    public IObservable<Unit> ShowLevelUp() => navigator.NavigateTo(levelPopupRoute);

    /// <summary>
    /// A request that fails ends nothing: the next experience asks again. If the backend knows of another level, an answer got lost.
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

/// <summary>Makes the view model that raises levels, which works as long as the lobby is there.</summary>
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
