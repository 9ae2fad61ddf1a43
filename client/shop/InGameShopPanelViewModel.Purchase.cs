using Borvane.Client.Rewards;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Platform.Shop;

namespace Borvane.Client.Shop;

/// <content>Lets the player buy items.</content>
public sealed partial class InGameShopPanelViewModel
{
    private readonly IInventoryRepository inventory = ServiceLocator.Resolve<IInventoryRepository>();

    /// <summary>Runs one purchase at a time, and to its end even if the player leaves the shop.</summary>
    public AsyncReactiveCommand<ShopItemPurchaseRequest> InGameShopPurchaseCommand { get; } = new();

    /// <summary>Asks the player to confirm the item and its price, and emits the answer.</summary>
    public IObservable<bool> ShowPurchaseConfirmationPopup(Navigator popupNavigator, ShopItemEntryViewModel goods) => genericPopupViewModel.ShowPopUp(
        new()
        {
            Header = ScriptLocalization.ui_crafting_confirmation_title,
            Title = World.Current.Translations[goods.ItemData!.NameLocalizationKey],
            Desc = string.Format(
                ScriptLocalization.ui_shop_general_purchase_confirmation,
                $"{goods.Price.Price:N0}",
                World.Current.Translations[HardCurrencyItemData.NameLocalizationKey]),
            OkButtonText = ScriptLocalization.btn_ok,
            CancelButtonText = ScriptLocalization.btn_cancel,
            PopupActions = GenericPopupActions.Ok | GenericPopupActions.Cancel,
            ContentVisual = goods.Icon,
        },
        popupNavigator);

    /// <summary>Buys an item, and shows it, or why that has failed.</summary>
    public IObservable<Unit> PurchaseShopItem(ShopItemPurchaseRequest request)
    {
        // Read before the request, as the shop's listing may change until the reply.
        var price = (int)(Find(request)?.Price.Price * request.Quantity ?? 0);
        return shopService.PurchaseShopItems(request).Settle(
            reply => reply.Status switch
            {
                ShopItemPurchaseStatus.ShopItemPurchaseSuccess => null,
                ShopItemPurchaseStatus.ShopItemPurchaseInsufficientCurrency => ShopAlert.Show(HardCurrencyItemData.Id, price),
                var status => HandleError(status),
            },
            reply => Take(reply, price));
    }

    private static IObservable<Unit> HandleError(ShopItemPurchaseStatus status) => ErrorMessageHelper.ShowErrorMessage(status switch
    {
        ShopItemPurchaseStatus.ShopItemPurchaseInsufficientSupply => ScriptTerms.ui_shop_out_of_stock_error,
        ShopItemPurchaseStatus.ShopItemPurchaseInvalidCurrency or ShopItemPurchaseStatus.ShopItemPurchaseInvalidItemId
            or ShopItemPurchaseStatus.ShopItemPurchaseInvalidSetId => ScriptTerms.ui_shop_transaction_failed_error,
        _ => ScriptTerms.ui_shop_unknown_shop_error,
    });

    private ShopItemEntryViewModel? Find(ShopItemPurchaseRequest request) =>
        categories.Value?.SelectMany(category => category.Entries).FirstOrDefault(entry => entry.ShopItem.ShopItemId == request.ShopItemId);

    /// <summary>
    /// Buys an item after the player has confirmed it. Asks again if its price has changed during the question. Doesn't ask if the
    /// shop no longer has the item.
    /// </summary>
    private IObservable<Unit> Buy(ShopItemPurchaseRequest request) => Find(request) is not { } goods
        ? Observable.Return(Unit.Default)
        : ShowPurchaseConfirmationPopup(navigator, goods)
            .TakeLast(1)
            .WhereTrue()
            .SelectMany(_ => Find(request) is { } offer && offer.Price.Price != goods.Price.Price ? Buy(request) : PurchaseShopItem(request));

    /// <summary>The reply only has the bought items, so the inventory and the currency are updated here.</summary>
    private IObservable<Unit> Take(ShopItemPurchaseResponse reply, int price)
    {
        var bought = reply.PurchasedItems.ToInventoryItems(itemRepository);
        inventory.AddItems(bought, notify: false);
        if (inventory.FindByItemId(HardCurrencyItemData.Id) is { } purse)
            inventory.RemoveItem(purse with { Quantity = price }, notify: false);

        inventory.NotifyChanges();

        // A player who has left the lobby finds the items in the inventory. The shop fetches its listing again when it is opened.
        return ServiceLocator.TryResolve<IRewardsViewModel>(out var rewards)
            ? rewards.ShowRevealOnly(bought, ScriptTerms.ui_quest_service_general_error).AsUnit()
            : Observable.Return(Unit.Default);
    }
}
