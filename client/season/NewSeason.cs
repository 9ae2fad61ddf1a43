using Borvane.Client.Progression;
using Borvane.Client.Rewards;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using Borvane.Protocol.Progression;

namespace Borvane.Client.Season;

/// <summary>Welcomes the player to a new season, and gives out the unclaimed rewards of the last one.</summary>
public static class NewSeason
{
    /// <summary>Emits a value when the player has read the message, and sees the rewards if there are any.</summary>
    /// <param name="isNew">Whether the season has just begun. If not, the message is only about the rewards.</param>
    public static IObservable<Unit> ShowNewSeasonPopup(
        IEnumerable<BorvaneAssetWithQuantity> unclaimedRewards, GenericPopupViewModel popup, Navigator navigator, bool isNew = true)
    {
        var items = ServiceLocator.Resolve<IItemRepository>();
        var unclaimed = unclaimedRewards.ToArray();
        var rewards = unclaimed
            .Where(reward => items.ContainsKey(reward.Asset?.Id ?? ""))
            .GroupBy(reward => items[reward.Asset.Id], reward => (uint)reward.Quantity)
            .Select(reward => reward.Key.ToInventoryItem(items, reward.Aggregate(0u, static (sum, quantity) => sum + quantity)))
            .ToArray();
        var options = new GenericPopupOptions
        {
            Header = isNew ? ScriptLocalization.season_pass_new_season_title : ScriptLocalization.season_pass_new_season_unclaimed_rewards,
            Desc = unclaimed.Length == 0
                ? ScriptLocalization.season_pass_new_season_body
                : string.Format(
                    isNew ? ScriptLocalization.season_pass_new_season_unclaimed_body : ScriptLocalization.season_pass_unclaimed_body, rewards.Length),
            OkButtonText = unclaimed.Length == 0 ? ScriptLocalization.btn_ok : ScriptLocalization.season_pass_new_season_claim_reward,
            PopupActions = GenericPopupActions.Ok,
        };
        return popup.ShowPopUp(options, navigator).TakeLast(1).SelectMany(_ => rewards.Length == 0
            ? Observable.Return(Unit.Default)
            : ServiceLocator.Resolve<IRewardsViewModel>().ShowSummary(rewards, ScriptTerms.ui_quest_service_general_error, onClose: Claim).AsUnit());
    }

    /// <summary>Runs to its end wherever the player goes. If it fails, the lobby offers the rewards again next time.</summary>
    private static void Claim() => ServiceLocator.Resolve<IPlayerProgressionService>()
        .ClaimUnclaimedRewards()
        .Settle(
            static reply => reply.Status == ClaimRewardStatus.Success ? null : ErrorMessageHelper.ShowErrorMessage(PathRewardClaim.TermOf(reply.Status)),
            static _ => Observable.Return(Unit.Default),
            ServiceLocator.Resolve<ISeasonPassService>().FetchSeasonPassProgress)
        .Subscribe(typeof(NewSeason), static _ => { });
}
