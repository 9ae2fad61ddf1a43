using Borvane.Client.Services;
using Borvane.Client.Ui;

namespace Borvane.Client.Shop;

/// <summary>A purchase to which nobody has answered: it may have been booked all the same.</summary>
internal static class LostPurchase
{
    /// <summary>Tells the player, and asks the backend what he has now.</summary>
    public static IObservable<Unit> Explain(WebRequestException error) => ErrorMessageHelper
        .HandleApiError(new ApiException(error, error.Status))
        .SelectMany(_ => ServiceLocator.Resolve<IInventoryService>().FetchInventory())
        .Catch((WebRequestException _) => Observable.Return(Unit.Default));
}
