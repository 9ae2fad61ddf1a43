using Borvane.Client.Inventory;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Ads;
using Borvane.Protocol.Quests;
using static Borvane.Client.Inventory.InventoryItemViewModel;

namespace Borvane.Client.Progression;

/// <summary>Asks players who claim a quest whether they want to watch a video for a larger reward.</summary>
public sealed class QuestBoostPopupViewModel(IRoute popupRoute, Navigator navigator) : PopUpViewModel(popupRoute), IDisposable
{
    private readonly CompositeDisposable disposables = [];
    private readonly ObjectPool<InventoryItemViewModel> inventoryItemViewModelPool = ServiceLocator.Resolve<ObjectPool<InventoryItemViewModel>>();
    private readonly IQuestRepository questRepository = ServiceLocator.Resolve<IQuestRepository>();
    private readonly IItemRepository itemRepository = ServiceLocator.Resolve<IItemRepository>();
    private readonly IItemRarityClientRepository itemRarityClientRepository = ServiceLocator.Resolve<IItemRarityClientRepository>();
    private readonly IRewardedVideoModel videos = ServiceLocator.Resolve<IRewardedVideoModel>();
    private readonly ReactiveProperty<IReadOnlyList<InventoryItemViewModel>> questRewards = new([]);
    private readonly ReactiveProperty<IReadOnlyList<InventoryItemViewModel>> questBoostedRewards = new([]);
    private bool isBoosting;

    public IReadOnlyReactiveProperty<IReadOnlyList<InventoryItemViewModel>> QuestRewards => questRewards;

    /// <summary>With the lowest and the highest amount of each.</summary>
    public IReadOnlyReactiveProperty<IReadOnlyList<InventoryItemViewModel>> QuestBoostedRewards => questBoostedRewards;

    public IReadOnlyReactiveProperty<bool> HasAvailableAd => videos.RewardedVideoAvailable;

    /// <summary>
    /// Shows the popup. Emits a value when the player has declined, or when the chosen claim has ended. The claim starts after
    /// the popup has closed.
    /// </summary>
    public IObservable<Unit> Show(
        string questItemId,
        bool questIsSeason,
        IReadOnlyList<RewardWithRange> questRewardsWithRange,
        ItemData? seasonPassCurrency,
        Func<IObservable<Unit>> claimQuest,
        Func<IObservable<Unit>> claimQuestWithBoost) => Observable.Defer(() =>
    {
        disposables.Clear();
        isBoosting = false;
        if (!questRepository.TryGetValue(questItemId, out var quest))
            return ErrorMessageHelper.ShowErrorMessage(ScriptTerms.ui_quest_not_found_error);

        var season = questIsSeason ? seasonPassCurrency : null;
        var rewards = quest.Rewards.Select(reward => Take(reward.ItemData, QuantityFormat.None, reward.Quantity));
        questRewards.Value = [.. season is null ? rewards : rewards.Append(Take(season, QuantityFormat.None, (uint)quest.SeasonCurrencyQty))];
        questBoostedRewards.Value =
        [
            .. questRewardsWithRange
                .Where(range => itemRepository.ContainsKey(range.ItemId) && (questIsSeason || range.ItemId != seasonPassCurrency?.Id))
                .Select(range => Take(itemRepository[range.ItemId], QuantityFormat.QuantityToTargetQuantity, (uint)range.Min, (uint)range.Max)),
        ];
        return ShowPopUp(
                new()
                {
                    Title = ScriptTerms.ui_rewarded_ads_quest_boost_title,
                    Desc = ScriptTerms.ui_rewarded_ads_quest_boost_body,
                    OkButtonText = ScriptTerms.btn_claim,
                    PopupActions = GenericPopupActions.Close | GenericPopupActions.Ok,
                    IsLocalized = true,
                },
                navigator)
            .TakeLast(1)
            .SelectMany(isClaiming => !isClaiming ? Observable.Return(Unit.Default) : isBoosting ? BoostRewards(claimQuestWithBoost) : claimQuest());
    });

    /// <summary>Chooses the video. Has to be called before the popup is answered.</summary>
    public void ChooseBoost() => isBoosting = true;

    public void Dispose() => disposables.Dispose();

    private IObservable<Unit> BoostRewards(Func<IObservable<Unit>> claim) => videos.ShowRewardedVideo(RewardedAdType.TypeQuestAd).SelectMany(outcome =>
        outcome.HasFlag(RewardedVideoState.Rewarded) ? claim()
        : ErrorMessageHelper.ShowErrorMessage(outcome.HasFlag(RewardedVideoState.FailedToShow)
            ? ScriptTerms.ui_rewarded_ads_failed_show_ads_error
            : ScriptTerms.ui_rewarded_ads_failed_award_error));

    private InventoryItemViewModel Take(ItemData item, QuantityFormat format, uint quantity, uint target = 0)
    {
        inventoryItemViewModelPool.Get(out var cell).AddTo(disposables);
        cell.SetItem(null, item, format, quantity, target, percentage: 0, itemRarityClientRepository);
        return cell;
    }
}

/// <summary>Makes the view model of the popup. The quest board can subscribe to it before it exists.</summary>
public sealed class QuestBoostPopupViewModelProvider : PopupViewModelProvider<QuestBoostPopupViewModel>
{
    private readonly ReactiveProperty<QuestBoostPopupViewModel?> rxViewModel = new();

    public IReadOnlyReactiveProperty<QuestBoostPopupViewModel?> RxViewModel => rxViewModel;

    protected override QuestBoostPopupViewModel Make() => new(PopUpRoute, Navigator.Of(Object));

    protected override void Created() => rxViewModel.Value = ViewModel;

    protected override void Destroyed() => ViewModel.Dispose();
}
