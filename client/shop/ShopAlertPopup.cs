using Borvane.Client.Ui;
using Borvane.Client.Ui.Pictures;
using Borvane.Game.Core;

namespace Borvane.Client.Shop;

/// <summary>Tells the player which currency is missing and how much of it, and leads to the shop.</summary>
public sealed class ShopAlertPopupViewModel(IRoute popupRoute, Navigator navigator, ItemId softCurrencyId, ItemId hardCurrencyId) : PopUpViewModel(popupRoute)
{
    private readonly ReactiveProperty<ItemData?> missingCurrencyItem = new();
    private readonly ReactiveProperty<int> missingCurrencyQuantity = new();

    public IReadOnlyReactiveProperty<ItemData?> MissingCurrencyItem => missingCurrencyItem;

    public IReadOnlyReactiveProperty<int> MissingCurrencyQuantity => missingCurrencyQuantity;

    /// <summary>Emits a value when the shop is open, and none if the player doesn't go there. Completes in both cases.</summary>
    public IObservable<Unit> Show(ItemData? currency, int quantity) => Observable.Defer(() =>
    {
        missingCurrencyItem.Value = currency;
        missingCurrencyQuantity.Value = quantity;

        // In the shop itself there is no need for a button that leads there.
        var shop = ServiceLocator.Resolve<OpenShopModel>();
        var isThere = shop.IsOpen(navigator);
        return ShowPopUp(
                new()
                {
                    Header = ScriptTerms.ui_title_alert,
                    Title = currency?.ItemId == softCurrencyId ? ScriptTerms.ui_inventory_insufficient_currency_soft_error
                        : currency?.ItemId == hardCurrencyId ? ScriptTerms.ui_inventory_insufficient_currency_hard_error
                        : ScriptTerms.ui_inventory_insufficient_currency_error,
                    Desc = isThere ? null : ScriptTerms.ui_purchase_currency_shop,
                    CancelButtonText = ScriptTerms.btn_cancel,
                    OkButtonText = isThere ? ScriptTerms.btn_ok : ScriptTerms.btn_go_to_shop,
                    PopupActions = isThere ? GenericPopupActions.Ok : GenericPopupActions.Ok | GenericPopupActions.Cancel,
                    IsLocalized = true,
                },
                navigator)
            .TakeLast(1)
            .WhereTrue()
            .SelectMany(_ => shop.Open(navigator));
    });
}

/// <summary>Makes and registers the view model of the alert.</summary>
public sealed class ShopAlertPopupViewModelProvider : PopupViewModelProvider<ShopAlertPopupViewModel>
{
    public required ItemId SoftCurrencyId { get; init; }

    public required ItemId HardCurrencyId { get; init; }

    protected override ShopAlertPopupViewModel Make() =>
        new(PopUpRoute, Navigator.Of(Object), SoftCurrencyId, HardCurrencyId);

    protected override void Created() => ServiceLocator.Register(ViewModel);

    protected override void Destroyed() => ServiceLocator.Unregister(ViewModel);
}

/// <summary>Shows the alert.</summary>
public sealed class ShopAlertPopupView : PopupView<ShopAlertPopupViewModel>
{
    public required Widget CurrencyContainer { get; init; }

    public required Picture CurrencyIcon { get; init; }

    public required Label CurrencyQuantity { get; init; }

    protected override void Created()
    {
        base.Created();
        AnswerByButtons();
        WhenActivated((alert, group) =>
        {
            alert.MissingCurrencyItem.Listen(this, group, currency =>
            {
                CurrencyContainer.Object.IsActive = currency is not null;
                CurrencyIcon.Shown = currency is null ? null : ItemPictures.Find(currency);
            });
            alert.MissingCurrencyQuantity.Listen(this, group, quantity => CurrencyQuantity.Text = $"x{quantity}");
        });
    }
}
