using Borvane.Client.Rewards;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Progression;

namespace Borvane.Client.Progression;

/// <summary>Shows the result of a claim.</summary>
internal static class PathRewardClaim
{
    /// <summary>Shows the rewards, or why there are none.</summary>
    /// <param name="fetchProgress">Fetches from the backend what has been claimed.</param>
    public static IObservable<Unit> Settle(IObservable<ClaimRewardResponse> request, Func<IObservable<Unit>> fetchProgress) => request.Settle(
        static reply => reply.Status == ClaimRewardStatus.Success ? null : ErrorMessageHelper.ShowErrorMessage(TermOf(reply.Status)), Show, fetchProgress);

    private static IObservable<Unit> Show(ClaimRewardResponse reply)
    {
        // Outside the lobby, the rewards can't be shown. They are in the inventory already.
        if (!ServiceLocator.TryResolve<IRewardsViewModel>(out var rewards))
            return Observable.Return(Unit.Default);

        var items = reply.RewardItems.ToInventoryItems(ServiceLocator.Resolve<IItemRepository>()).ToList();
        return (items is [InventoryItemCharacter hero] ? rewards.Show(hero) : rewards.ShowSummary(items, ScriptTerms.ui_quest_service_general_error)).AsUnit();
    }

    public static string TermOf(ClaimRewardStatus status) => status switch
    {
        ClaimRewardStatus.InvalidPathRewardsId or ClaimRewardStatus.InvalidRewardIndex => ScriptTerms.ui_path_reward_error_invalid_request,
        ClaimRewardStatus.InvalidSeasonPassId or ClaimRewardStatus.InvalidSeasonPassPath => ScriptTerms.ui_path_reward_error_invalid_request,
        ClaimRewardStatus.AlreadyClaimed => ScriptTerms.ui_path_reward_error_already_claimed,
        ClaimRewardStatus.PathLocked => ScriptTerms.ui_path_reward_error_path_locked,
        ClaimRewardStatus.InsufficientRequirements => ScriptTerms.ui_path_reward_error_insufficient_requirement,
        ClaimRewardStatus.SeasonPassInactive => ScriptTerms.ui_path_reward_error_season_pass_inactive,
        _ => ScriptTerms.message_error_unexpected,
    };
}
