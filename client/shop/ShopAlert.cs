using Borvane.Client.Services;
using Borvane.Client.Ui;

namespace Borvane.Client.Shop;

/// <summary>Tells the player which currency is missing after a purchase was refused.</summary>
internal static class ShopAlert
{
    /// <summary>
    /// Shows how much of a currency is missing. If the client's inventory has enough, the backend has another balance, which is
    /// being fetched, so only a general error is shown.
    /// </summary>
    public static IObservable<Unit> Show(string currencyId, int quantity) =>
        ServiceLocator.Resolve<IInventoryRepository>().HasSufficientQuantity(currencyId, quantity, out var currency, out var missing)
            ? ErrorMessageHelper.ShowErrorMessage(ScriptTerms.ui_shop_transaction_failed_error)
            : ServiceLocator.Resolve<ShopAlertPopupViewModel>().Show(currency, missing);
}
