using Borvane.Client.Services;
using Borvane.Client.Ui;

namespace Borvane.Client.Shop;

/// <summary>Says what the player lacks for something that was refused to him.</summary>
internal static class ShopAlert
{
    public static IObservable<Unit> Show(string currencyId, int quantity) =>
        ServiceLocator.Resolve<IInventoryRepository>().HasSufficientQuantity(currencyId, quantity, out var currency, out var missing)
            ? ExplainOldPurse()
            : ServiceLocator.Resolve<ShopAlertPopupViewModel>().Show(currency, missing);

    /// <summary>He has enough as this game knows it, and the backend knows better.</summary>
    private static IObservable<Unit> ExplainOldPurse() => ErrorMessageHelper
        .ShowErrorMessage(ScriptTerms.ui_shop_transaction_failed_error)
        .SelectMany(_ => ServiceLocator.Resolve<IInventoryService>().FetchInventory())
        .Catch((WebRequestException _) => Observable.Return(Unit.Default));
}
