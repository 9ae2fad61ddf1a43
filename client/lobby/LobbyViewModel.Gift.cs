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

    /// <summary>Meanwhile nothing else is said of seasons.</summary>
    private readonly ReactiveProperty<bool> isHandlingDailyRewardPrompt = new();

    private readonly ReactiveProperty<bool> hasRemainingAdAllowance = new();
    private readonly ReactiveProperty<double> dailyRewardNextRefreshEpoch = new();

    /// <summary>Whether there are videos, without which there is no gift.</summary>
    public IObservable<bool> RewardedVideoEnabled => videos.FeatureEnabled.And(videos.RewardedVideoAvailable);

    /// <summary>Whether there is a gift left today.</summary>
    public IReadOnlyReactiveProperty<bool> HasRemainingAdAllowance => hasRemainingAdAllowance;

    /// <summary>When there are more, in seconds since 1970; 0 while there are some.</summary>
    public IReadOnlyReactiveProperty<double> DailyRewardNextRefreshEpoch => dailyRewardNextRefreshEpoch;

    public IReadOnlyReactiveProperty<DailyRewardViewModel?> DailyRewardRxViewModel { get; }

    /// <summary>Brought to its end also when the player leaves meanwhile: he has watched the video.</summary>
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

    /// <summary>The backend has just said that there is none: where this machine's clock is ahead, that holds for a while all the same.</summary>
    private static IObservable<Unit> WaitFor(long epoch) => Observable.Defer(() =>
    {
        var now = DateTimeUtility.EpochSecondTimeNow;
        var time = epoch > now ? epoch + 1 : now + SecondsToAskAgain;
        return World.Current.Every(1).FirstAsync(_ => DateTimeUtility.EpochSecondTimeNow > time).AsUnit();
    });

    /// <summary>Whoever has just had a gift is asked whether he wants another one.</summary>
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
