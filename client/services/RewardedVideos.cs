using Borvane.Game.Match;
using Borvane.Protocol.Ads;

namespace Borvane.Client.Services;

/// <summary>How a rewarded video ended.</summary>
[Flags]
public enum RewardedVideoState
{
    FailedToShow = 1,
    Rewarded = 2,
    Closed = 4,
}

/// <summary>A source of videos. Without one, no videos are available.</summary>
public interface IRewardedVideoProvider
{
    IReadOnlyReactiveProperty<bool> IsAvailable { get; }

    /// <summary>Shows a video, and emits each state that it reaches.</summary>
    IObservable<RewardedVideoState> Show();
}

/// <summary>Videos that are watched for a reward, one at a time.</summary>
public interface IRewardedVideoModel
{
    /// <summary>Whether the game offers rewarded videos at all.</summary>
    IReadOnlyReactiveProperty<bool> FeatureEnabled { get; }

    IReadOnlyReactiveProperty<bool> RewardedVideoAvailable { get; }

    IReadOnlyReactiveProperty<bool> IsShowingRewardedVideo { get; }

    /// <summary>
    /// Shows a video and emits how it ended. There is a reward only with <see cref="RewardedVideoState.Rewarded"/>.
    /// </summary>
    IObservable<RewardedVideoState> ShowRewardedVideo(RewardedAdType rewardedAdType);

    void CleanUp();
}

/// <inheritdoc cref="IRewardedVideoModel"/>
public sealed class RewardedVideoModel(IReadOnlyReactiveProperty<bool> featureEnabled, IRewardedVideoProvider? provider = null) : IRewardedVideoModel
{
    /// <summary>Seconds to wait for the reward after the video has closed.</summary>
    private const double AD_REWARDED_AFTER_CLOSED_TIMEOUT = 1;

    private static readonly ReactiveProperty<bool> Never = new();

    private readonly ReactiveProperty<bool> isShowingRewardedVideo = new();

    public IReadOnlyReactiveProperty<bool> FeatureEnabled => featureEnabled;

    public IReadOnlyReactiveProperty<bool> RewardedVideoAvailable => provider?.IsAvailable ?? Never;

    public IReadOnlyReactiveProperty<bool> IsShowingRewardedVideo => isShowingRewardedVideo;

    public IObservable<RewardedVideoState> ShowRewardedVideo(RewardedAdType rewardedAdType) => Observable.Defer(() =>
    {
        if (provider is not { IsAvailable.Value: true })
            return Observable.Return(RewardedVideoState.FailedToShow);

        isShowingRewardedVideo.Value = true;
        var start = World.Current.Clock.Time;
        var end = start;
        var soFar = provider.Show()
            .Do(state => end = state == RewardedVideoState.Closed ? World.Current.Clock.Time : end)
            .Scan((all, state) => all | state)
            .Replay();
        var over = soFar.FirstAsync(state => (state & (RewardedVideoState.FailedToShow | RewardedVideoState.Closed)) != 0);
        return Observable.Using(soFar.Connect, _ => over
            .SelectMany(ended => ended.HasFlag(RewardedVideoState.Rewarded) ? Observable.Return(ended) : soFar
                .FirstAsync(state => state.HasFlag(RewardedVideoState.Rewarded))
                .Timeout(TimeSpan.FromSeconds(AD_REWARDED_AFTER_CLOSED_TIMEOUT), World.Current.Scheduler)
                .Catch((Exception _) => Observable.Return(ended)))
            .Do(state =>
            {
                if (!state.HasFlag(RewardedVideoState.Rewarded) && ServiceLocator.TryResolve<ClientAnalyticsService>(out var analytics))
                    analytics.SendAnalyticsEvent(new RewardedVideoSkippedEvent(rewardedAdType, end - start));
            })
            .Finally(() => isShowingRewardedVideo.Value = false));
    });

    public void CleanUp()
    {
    }
}

/// <summary>A player has not watched a video to its end.</summary>
public sealed class RewardedVideoSkippedEvent : BaseVersionedAnalytics
{
    private const string Name = "borvane_rewarded_ad_skipped_event";

    public RewardedVideoSkippedEvent(RewardedAdType rewardedAdType, double watchDuration)
        : base(Name, Name, "1", (long)DateTimeUtility.EpochSecondTimeNow)
    {
        if (!ServiceLocator.Exists<SessionModel>())
            return;

        this.AddSession();
        AddOrUpdateEventData("rewarded_ad_type", $"{rewardedAdType}".ToLowerInvariant());
        AddOrUpdateEventData("watch_duration", watchDuration);
        AddOrUpdateEventData("ad_info_revenue", 0.0);
        AddOrUpdateEventData("ad_info_precision", "");
    }
}
