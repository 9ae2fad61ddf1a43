using Borvane.Client.Season;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Protocol.Ads;

namespace Borvane.Client.Lobby;

/// <content>How the player gets the daily gift.</content>
public sealed partial class LobbyViewModel
{
    private const double SecondsToAskAgain = 300;

    private readonly IRewardedVideoModel videos = ServiceLocator.Resolve<IRewardedVideoModel>();
    private readonly IDailyRewardService dailyRewardService = ServiceLocator.Resolve<IDailyRewardService>();

    /// <summary>While this is true, messages about seasons have to wait.</summary>
    private readonly ReactiveProperty<bool> isHandlingDailyRewardPrompt = new();

    private readonly ReactiveProperty<bool> hasRemainingAdAllowance = new();
    private readonly ReactiveProperty<double> dailyRewardNextRefreshEpoch = new();

    /// <summary>Whether there are rewarded videos. Without them there is no gift.</summary>
    public IObservable<bool> RewardedVideoEnabled => videos.FeatureEnabled.And(videos.RewardedVideoAvailable);

    /// <summary>Whether there is a gift left today.</summary>
    public IReadOnlyReactiveProperty<bool> HasRemainingAdAllowance => hasRemainingAdAllowance;

    /// <summary>When the next gift is available, in seconds since 1970; 0 while there is one.</summary>
    public IReadOnlyReactiveProperty<double> DailyRewardNextRefreshEpoch => dailyRewardNextRefreshEpoch;

    public IReadOnlyReactiveProperty<DailyRewardViewModel?> DailyRewardRxViewModel { get; }

    /// <summary>Runs to its end even if the player leaves the lobby, because the video has been watched.</summary>
    public AsyncReactiveCommand OpenDailyRewardCommand { get; }

    private void OfferGift(CompositeDisposable group)
    {
        var gifts = session.HasFetchedDailyReward.CombineLatest(dailyRewardService.RewardedAdInfoResponse, static (hasData, info) => hasData ? info : null);
        gifts.Listen(this, group, info => hasRemainingAdAllowance.Value = info?.RemainingAdAllowance > 0);
        gifts.WhereNotNull().Listen(this, group, info => dailyRewardNextRefreshEpoch.Value = info.RemainingAdAllowance > 0 ? 0 : info.NextRefreshTime?.Seconds ?? 0);
        gifts.WhereNotNull()
            .Select(info => info is { RemainingAdAllowance: 0, NextRefreshTime: { } next } ? WaitFor(next.Seconds) : Observable.Empty<Unit>())
            .Switch()
            .SelectMany(_ => dailyRewardService.FetchDailyRewardData().AsUnit().Catch((WebRequestException _) => Observable.Empty<Unit>()))
            .Listen(this, group, static _ => { });
        DailyRewardRxViewModel.WhereNotNull().Select(gift => gift.WatchAd).Switch().WhereFalse().Listen(this, group, _ => isHandlingDailyRewardPrompt.Value = false);
        gifts.WhereNotNull()
            .CombineLatest(DailyRewardRxViewModel.WhereNotNull(), static (info, gift) => (info, gift))
            .Take(1)
            .Listen(this, group, latest => GoOnGiving(latest.info, latest.gift));
    }

    /// <summary>
    /// Waits for the next gift. If its time has passed here although the backend has no gift yet, this machine's clock is ahead,
    /// so it waits for some minutes.
    /// </summary>
    private static IObservable<Unit> WaitFor(long epoch) => Observable.Defer(() =>
    {
        var now = DateTimeUtility.EpochSecondTimeNow;
        var time = epoch > now ? epoch + 1 : now + SecondsToAskAgain;
        return World.Current.Every(1).FirstAsync(_ => DateTimeUtility.EpochSecondTimeNow > time).AsUnit();
    });

    /// <summary>Offers another gift to a player who has just received one.</summary>
    private void GoOnGiving(RewardedAdInfo info, DailyRewardViewModel gift)
    {
        if (info.RemainingAdAllowance == 0)
            gift.ResetWatchAd();
        else if (gift.WatchAd.Value && videos is { FeatureEnabled.Value: true, RewardedVideoAvailable.Value: true })
            OpenDailyRewardCommand.Execute();
        else
            isHandlingDailyRewardPrompt.Value = false;
    }

    private IObservable<Unit> OpenDailyReward()
    {
        isHandlingDailyRewardPrompt.Value = true;
        return DailyRewardRxViewModel.Value!.Show(hasRemainingAdAllowance, dailyRewardNextRefreshEpoch).SelectMany(DailyRewardResult.Show);
    }
}
