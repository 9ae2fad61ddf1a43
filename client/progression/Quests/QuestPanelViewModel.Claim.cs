using Borvane.Client.Rewards;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Quests;
using static Borvane.Client.Inventory.InventoryItemViewLayoutGroup;

namespace Borvane.Client.Progression;

/// <content>Claims the rewards of quests.</content>
public sealed partial class QuestPanelViewModel
{
    private readonly RunningClaims<string> claims = new();

    /// <summary>
    /// Claims a quest. If rewarded videos are enabled, the player is first asked whether to watch one for more. Emits a value
    /// when the claim has ended.
    /// </summary>
    public IObservable<Unit> ClaimQuest(string questProgressId, string questItemId, bool questIsSeason, IReadOnlyList<RewardWithRange> questRewardsWithRange) =>
        claims.Run(questProgressId, () =>
        {
            string[] ids = [questProgressId];
            if (!ServiceLocator.Resolve<IRewardedVideoModel>().FeatureEnabled.Value || questBoostPopupViewModel.Value is not { } boost)
                return ClaimQuests(ids, rewardedAdCompleted: false);

            return boost.Show(
                questItemId,
                questIsSeason,
                questRewardsWithRange,
                seasonPassCurrency.Value,
                () => ClaimQuests(ids, rewardedAdCompleted: false),
                () => ClaimQuests(ids, rewardedAdCompleted: true));
        });

    public IObservable<Unit> ClaimQuests(IReadOnlyList<string> completedQuestIds, bool rewardedAdCompleted) => questService
        .ClaimQuests(completedQuestIds, rewardedAdCompleted)
        .Settle(
            static reply => reply.Status == ClaimQuestStatus.ClaimSuccess ? null : ShowClaimErrorPopup(reply.Status),
            reply => Take(reply, rewardedAdCompleted),
            () => questService.GetDailyQuests().AsUnit());

    private static IObservable<Unit> ShowClaimErrorPopup(ClaimQuestStatus status) => ErrorMessageHelper.ShowErrorMessage(status switch
    {
        ClaimQuestStatus.QuestNotFound => ScriptTerms.ui_quest_not_found_error,
        ClaimQuestStatus.QuestNotCompleted => ScriptTerms.ui_quest_not_completed_error,
        ClaimQuestStatus.QuestAlreadyClaimed => ScriptTerms.ui_quest_already_claimed_error,
        _ => ScriptTerms.ui_quest_service_general_error,
    });

    private IObservable<Unit> Take(ClaimQuestResponse reply, bool isBoosted)
    {
        var items = reply.Rewards.ToInventoryItems(ServiceLocator.Resolve<IItemRepository>()).ToList();
        inventory.AddItems(items, notify: true);

        // Outside the lobby, the rewards can't be shown. They are in the inventory already.
        if (!ServiceLocator.TryResolve<IRewardsViewModel>(out var rewards))
            return Observable.Return(Unit.Default);

        return rewards.ShowSummary(items, ScriptTerms.ui_quest_service_general_error, isBoosted ? ItemViewOptions.BoostEnabled : default)
            .WhereTrue()
            .SelectMany(_ => FetchSeasonPassProgress());
    }
}
