using Borvane.Client.Services;
using Borvane.Client.Ui;

namespace Borvane.Client.Shop;

/// <summary>Says what the player lacks for something that was refused to him.</summary>
internal static class ShopAlert
{
    /// <summary>Who has enough as this game knows it reads of a failure: the backend knows better, and is being asked.</summary>
    public static IObservable<Unit> Show(string currencyId, int quantity) =>
        ServiceLocator.Resolve<IInventoryRepository>().HasSufficientQuantity(currencyId, quantity, out var currency, out var missing)
            ? ErrorMessageHelper.ShowErrorMessage(ScriptTerms.ui_shop_transaction_failed_error)
            : ServiceLocator.Resolve<ShopAlertPopupViewModel>().Show(currency, missing);
}
