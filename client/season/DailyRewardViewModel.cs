using Borvane.Client.Inventory;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Ads;

namespace Borvane.Client.Season;

/// <summary>Offers the daily gift for a watched video.</summary>
public sealed class DailyRewardViewModel : PopUpViewModel, IDisposable
{
    private readonly Navigator navigator;
    private readonly ReactiveProperty<bool> watchAd = new();
    private readonly IDailyRewardService dailyRewardService = ServiceLocator.Resolve<IDailyRewardService>();
    private readonly IRewardedVideoModel videos = ServiceLocator.Resolve<IRewardedVideoModel>();
    private readonly RangeDropTableItemsViewModel dropTable = new();
    private readonly CompositeDisposable clicks = [];

    /// <param name="subNavigator">For the popups that explain the gift's items.</param>
    public DailyRewardViewModel(IRoute popupRoute, Navigator navigator, Navigator subNavigator)
        : base(popupRoute)
    {
        this.navigator = navigator;
        this.WhenActivated((CompositeDisposable group) =>
        {
            dropTable.RangeDropTable.Value = ServiceLocator.Resolve<IItemRepository>().DailyRewardDropTable;
            dropTable.Activate(group);
            PossibleItems.WhereNotNull().Listen(this, group, cells =>
            {
                clicks.Clear();
                foreach (var cell in cells)
                    cell.SetOnClicked(Explain).AddTo(clicks);
            });
        });

        void Explain(InventoryItemViewModel cell) =>
            WaitFor(ServiceLocator.Resolve<ItemInfoViewModel>().Show(cell, subNavigator)).Subscribe(this, static _ => { });
    }

    /// <summary>The player's last answer. It becomes false when a video has brought no reward.</summary>
    public IReadOnlyReactiveProperty<bool> WatchAd => watchAd;

    /// <summary>Whether there is a gift left today.</summary>
    public IReadOnlyReactiveProperty<bool> HasRemainingAdAllowance { get; private set; } = new ReactiveProperty<bool>();

    /// <summary>When the next gift is available, in seconds since 1970; 0 while there is one.</summary>
    public IReadOnlyReactiveProperty<double> DailyRewardNextRefreshEpoch { get; private set; } = new ReactiveProperty<double>();

    public IReadOnlyReactiveProperty<bool> HasAvailableAd => videos.RewardedVideoAvailable;

    public IReadOnlyReactiveProperty<IReadOnlyList<InventoryItemViewModel>?> PossibleItems => dropTable.InventoryItemViewModels;

    /// <summary>
    /// Offers the gift. Emits the backend's answer after the video, or a failure if the player has closed that too early. Emits
    /// nothing if the player declines, or has already read an error.
    /// </summary>
    public IObservable<RandomRewardedAdResponse> Show(
        IReadOnlyReactiveProperty<bool> hasAdAllowance, IReadOnlyReactiveProperty<double> dailyRewardNextRefreshEpoch)
    {
        HasRemainingAdAllowance = hasAdAllowance;
        DailyRewardNextRefreshEpoch = dailyRewardNextRefreshEpoch;
        return ShowPopUp(
                new()
                {
                    Title = ScriptTerms.ui_rewarded_ads_daily_free_item_title,
                    Desc = watchAd.Value ? ScriptTerms.ui_rewarded_ads_daily_free_item_again_body : ScriptTerms.ui_rewarded_ads_daily_free_item_body,
                    PopupActions = GenericPopupActions.Close | GenericPopupActions.Ok,
                    IsLocalized = true,
                },
                navigator)
            .TakeLast(1)
            .Do(watchAd.SetValueAndForceNotify)
            .WhereTrue()
            .SelectMany(_ => videos.ShowRewardedVideo(RewardedAdType.TypeDailyAd))
            .SelectMany(Claim);
    }

    public void ResetWatchAd() => watchAd.Value = false;

    public void Dispose()
    {
        clicks.Dispose();
        dropTable.Dispose();
    }

    private IObservable<RandomRewardedAdResponse> Claim(RewardedVideoState video)
    {
        if (video.HasFlag(RewardedVideoState.Rewarded))
            return dailyRewardService.ClaimDailyReward().Catch((Exception error) => Say(ErrorMessageHelper.ExplainChange(error)));

        watchAd.Value = false;
        return video.HasFlag(RewardedVideoState.FailedToShow)
            ? Say(ErrorMessageHelper.ShowErrorMessage(ScriptTerms.ui_rewarded_ads_failed_show_ads_error))
            : Observable.Return(new RandomRewardedAdResponse { RewardedAdStatus = RewardedAdState.RewardFailure });
    }

    private static IObservable<RandomRewardedAdResponse> Say(IObservable<Unit> error) => error.SelectMany(_ => Observable.Empty<RandomRewardedAdResponse>());
}

/// <summary>Makes the view model of the gift. The lobby can subscribe to it before it exists.</summary>
public sealed class DailyRewardViewModelProvider : PopupViewModelProvider<DailyRewardViewModel>
{
    private readonly ReactiveProperty<DailyRewardViewModel?> rxViewModel = new();

    public required NavigatorViewModelProvider SubNavigator { get; init; }

    public IReadOnlyReactiveProperty<DailyRewardViewModel?> RxViewModel => rxViewModel;

    protected override DailyRewardViewModel Make() => new(PopUpRoute, Navigator.Of(Object), SubNavigator.ViewModel);

    protected override void Created() => rxViewModel.Value = ViewModel;

    protected override void Destroyed() => ViewModel.Dispose();
}
