using Borvane.Client.Services;
using Borvane.Client.Shop;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Quests;

namespace Borvane.Client.Progression;

/// <content>How a player pays for other quests.</content>
public sealed partial class QuestPanelViewModel
{
    private readonly ReactiveProperty<int> refreshCost = new();
    private readonly ReactiveProperty<bool> enableRefreshQuest = new();
    private readonly ReactiveProperty<bool> enoughToRefreshQuest = new();

    public ItemId RefreshCurrencyId => questsConfig.RefreshCurrencyId;

    public IReadOnlyReactiveProperty<int> RefreshCost => refreshCost;

    /// <summary>Not while a quest waits to be claimed.</summary>
    public IReadOnlyReactiveProperty<bool> EnableRefreshQuest => enableRefreshQuest;

    /// <summary>Whether the player can pay for it.</summary>
    public IReadOnlyReactiveProperty<bool> EnoughToRefreshQuest => enoughToRefreshQuest;

    /// <summary>What has been paid for is brought to its end, also when the player leaves meanwhile.</summary>
    public AsyncReactiveCommand RefreshQuestCommand { get; } = new();

    private ItemData RefreshCurrency => ServiceLocator.Resolve<IItemRepository>()[RefreshCurrencyId.Id];

    /// <summary>Asks the player, then pays. Gives the reply, or nothing when he declines.</summary>
    public IObservable<RefreshQuestResponse> RefreshQuest(GenericPopupViewModel popup, Navigator navigator) => popup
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
        .SelectMany(_ => questService.RefreshQuests())
        .Do(reply =>
        {
            if (reply is { Status: RefreshQuestStatus.RefreshSuccess, PlayerInventory: { } purse })
                inventory.UpdateUnequippedItems(purse.Assets.ToInventoryItems(ServiceLocator.Resolve<IItemRepository>()));
        })
        .OrExplain(static () => new RefreshQuestResponse { Status = RefreshQuestStatus.RefreshUnknownError });

    private static IObservable<Unit> ShowRefreshErrorPopup(RefreshQuestStatus status) => ErrorMessageHelper.ShowErrorMessage(status switch
    {
        RefreshQuestStatus.NotCompleted => ScriptTerms.ui_quest_not_completed_error,
        _ => ScriptTerms.ui_quest_service_general_error,
    });

    private void OfferRefresh(CompositeDisposable group) => hasQuestsToClaim
        .CombineLatest(inventory.WatchCount(RefreshCurrency), refreshCost, static (hasToClaim, owned, cost) => (hasToClaim, owned, cost))
        .Listen(this, group, latest =>
        {
            enableRefreshQuest.Value = !latest.hasToClaim && questService.QuestProgressionData.Value is not null;
            enoughToRefreshQuest.Value = latest.owned >= latest.cost;
        });

    private IObservable<Unit> Refresh()
    {
        if (!inventory.HasSufficientQuantity(RefreshCurrencyId.Id, refreshCost.Value, out var currency, out var missing))
            return ServiceLocator.Resolve<ShopAlertPopupViewModel>().Show(currency, missing);

        return RefreshQuest(genericPopupViewModel, Navigator).SelectMany(reply => reply.Status switch
        {
            RefreshQuestStatus.RefreshSuccess => Observable.Return(Unit.Default),
            RefreshQuestStatus.NotEnoughCurrency => ServiceLocator.Resolve<ShopAlertPopupViewModel>().Show(null, refreshCost.Value),
            var status => ShowRefreshErrorPopup(status),
        });
    }
}
