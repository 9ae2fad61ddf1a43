using Borvane.Client.Services;
using Borvane.Client.Shop;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Quests;

namespace Borvane.Client.Progression;

/// <content>Lets the player pay for other quests.</content>
public sealed partial class QuestPanelViewModel
{
    private readonly ReactiveProperty<int> refreshCost = new();
    private readonly ReactiveProperty<bool> enableRefreshQuest = new();
    private readonly ReactiveProperty<bool> enoughToRefreshQuest = new();

    public ItemId RefreshCurrencyId => questsConfig.RefreshCurrencyId;

    public IReadOnlyReactiveProperty<int> RefreshCost => refreshCost;

    /// <summary>False while there is a quest to claim.</summary>
    public IReadOnlyReactiveProperty<bool> EnableRefreshQuest => enableRefreshQuest;

    /// <summary>Whether the player can pay for it.</summary>
    public IReadOnlyReactiveProperty<bool> EnoughToRefreshQuest => enoughToRefreshQuest;

    /// <summary>Runs to its end even if the player leaves the screen, as the quests may be paid for already.</summary>
    public AsyncReactiveCommand RefreshQuestCommand { get; } = new();

    private ItemData RefreshCurrency => ServiceLocator.Resolve<IItemRepository>()[RefreshCurrencyId.Id];

    /// <summary>Asks the player, then pays.</summary>
    public IObservable<Unit> RefreshQuest(GenericPopupViewModel popup, Navigator navigator) => popup
        .ShowPopUp(
            new()
            {
                Header = ScriptLocalization.ui_title_alert,
                Desc = string.Format(
                    ScriptLocalization.ui_quest_confirm_refresh,
                    refreshCost.Value,
                    World.Current.Translations[RefreshCurrency.NameLocalizationKey]),
                CancelButtonText = ScriptLocalization.btn_cancel,
                PopupActions = GenericPopupActions.Ok | GenericPopupActions.Cancel,
            },
            navigator)
        .WhereTrue()
        .SelectMany(_ => questService.RefreshQuests().Settle(Refuse, Take, () => questService.GetDailyQuests().AsUnit()));

    /// <summary>Shows why there are no other quests. Returns null if there are.</summary>
    private IObservable<Unit>? Refuse(RefreshQuestResponse reply) => reply.Status switch
    {
        RefreshQuestStatus.RefreshSuccess => null,
        RefreshQuestStatus.NotEnoughCurrency => ServiceLocator.Resolve<ShopAlertPopupViewModel>().Show(null, refreshCost.Value),
        RefreshQuestStatus.NotCompleted => ErrorMessageHelper.ShowErrorMessage(ScriptTerms.ui_quest_not_completed_error),
        _ => ErrorMessageHelper.ShowErrorMessage(ScriptTerms.ui_quest_service_general_error),
    };

    private IObservable<Unit> Take(RefreshQuestResponse reply)
    {
        if (reply.PlayerInventory is { } purse)
            inventory.UpdateUnequippedItems(purse.Assets.ToInventoryItems(ServiceLocator.Resolve<IItemRepository>()));

        // A player who still sees the old quests would pay again.
        return reply.ProgressionData is null ? questService.GetDailyQuests().AsUnit().OrExplain() : Observable.Return(Unit.Default);
    }

    private void OfferRefresh(CompositeDisposable group) => hasQuestsToClaim
        .CombineLatest(inventory.WatchCount(RefreshCurrency), refreshCost, static (hasToClaim, owned, cost) => (hasToClaim, owned, cost))
        .Listen(this, group, latest =>
        {
            enableRefreshQuest.Value = !latest.hasToClaim && questService.QuestProgressionData.Value is not null;
            enoughToRefreshQuest.Value = latest.owned >= latest.cost;
        });

    private IObservable<Unit> Refresh() =>
        inventory.HasSufficientQuantity(RefreshCurrencyId.Id, refreshCost.Value, out var currency, out var missing)
            ? RefreshQuest(genericPopupViewModel, Navigator)
            : ServiceLocator.Resolve<ShopAlertPopupViewModel>().Show(currency, missing);
}
