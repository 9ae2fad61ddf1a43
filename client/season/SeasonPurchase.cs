using Borvane.Client.Services;
using Borvane.Client.Shop;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Progression;

namespace Borvane.Client.Season;

/// <summary>Completes the purchases of a season.</summary>
internal static class SeasonPurchase
{
    /// <summary>Updates the inventory and goes on, or shows why nothing was bought.</summary>
    public static IObservable<Unit> Settle(
        IObservable<SeasonPassPurchaseResponse> request, uint price, string currencyId, Func<IObservable<Unit>> onSuccess) => request.Settle(
        reply => reply.Status switch
        {
            SeasonPassPurchaseStatus.PurchaseSuccess => null,
            SeasonPassPurchaseStatus.PurchaseNotEnoughCurrency => ShopAlert.Show(currencyId, (int)price),
            var status => HandleError(status),
        },
        reply =>
        {
            var purse = reply.PlayerInventory.Assets.ToInventoryItems(ServiceLocator.Resolve<IItemRepository>());
            ServiceLocator.Resolve<IInventoryRepository>().UpdateUnequippedItems(purse);
            return onSuccess();
        },
        ServiceLocator.Resolve<ISeasonPassService>().FetchSeasonPassProgress);

    private static IObservable<Unit> HandleError(SeasonPassPurchaseStatus status) => ErrorMessageHelper.ShowErrorMessage(status switch
    {
        SeasonPassPurchaseStatus.PurchaseInvalidSeasonPassId => ScriptTerms.ui_path_reward_error_season_pass_invalid_id,
        SeasonPassPurchaseStatus.PurchaseAlreadyPurchased => ScriptTerms.ui_path_reward_error_season_pass_already_purchased,
        SeasonPassPurchaseStatus.PurchaseSeasonPassInactive => ScriptTerms.ui_path_reward_error_season_pass_inactive,
        SeasonPassPurchaseStatus.PurchaseSeasonPassInvalidCatchUpLevel => ScriptTerms.ui_path_reward_error_season_pass_invalid_catchup_l,
        _ => ScriptTerms.ui_path_reward_error_season_pass_unknown,
    });
}
