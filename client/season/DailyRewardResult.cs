using Borvane.Client.Rewards;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Ads;

namespace Borvane.Client.Season;

/// <summary>Shows the player what the daily gift was, or why there was none.</summary>
public static class DailyRewardResult
{
    public static IObservable<Unit> Show(RandomRewardedAdResponse reply) => reply.RewardedAdStatus switch
    {
        RewardedAdState.RewardSuccess => ShowGift(reply),
        RewardedAdState.RewardFailure => ErrorMessageHelper.ShowErrorMessage(ScriptTerms.ui_rewarded_ads_failed_award_error),
        _ => ErrorMessageHelper.ShowErrorMessage(ScriptTerms.ui_rewarded_ads_unknown_error_when_awarding_error),
    };

    /// <summary>A player who has left the lobby finds the gift in the inventory.</summary>
    private static IObservable<Unit> ShowGift(RandomRewardedAdResponse reply)
    {
        if (!ServiceLocator.TryResolve<IRewardsViewModel>(out var rewards))
            return Observable.Return(Unit.Default);

        var gift = reply.Rewards.ToInventoryItems(ServiceLocator.Resolve<IItemRepository>());
        return rewards.ShowSummary(gift, ScriptTerms.ui_rewarded_ads_unknown_error_when_awarding_error).AsUnit();
    }
}
