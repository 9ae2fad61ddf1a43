using Borvane.Client.Lobby;
using Borvane.Client.Services;

namespace Borvane.Client.Shop;

/// <summary>Says what the player lacks for something that was refused to him.</summary>
internal static class ShopAlert
{
    /// <summary>Completes at once when his purse, as this game knows it, has enough.</summary>
    public static IObservable<Unit> Show(string currencyId, int quantity) =>
        ServiceLocator.Resolve<IInventoryRepository>().HasSufficientQuantity(currencyId, quantity, out var currency, out var missing)
            ? Observable.Return(Unit.Default)
            : ServiceLocator.Resolve<ShopAlertPopupViewModel>().Show(currency, missing);
}
