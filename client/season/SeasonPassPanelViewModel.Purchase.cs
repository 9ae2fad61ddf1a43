using Borvane.Client.Rewards;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Pictures;
using Borvane.Game.Core;

namespace Borvane.Client.Season;

/// <content>Lets the player buy the premium track.</content>
public sealed partial class SeasonPassPanelViewModel
{
    private readonly GenericPopupViewModel premiumPurchasePopupViewModel;
    private readonly GenericPopupViewModel catchUpPurchasePopupViewModel;

    /// <summary>A purchase runs to its end even if the player leaves the screen.</summary>
    public AsyncReactiveCommand PurchaseSeasonPassPremiumCommand { get; }

    /// <summary>Asks the player, and emits the answer.</summary>
    public IObservable<bool> ShowPremiumPurchasePopUp(Navigator popupNavigator)
    {
        var about = seasonPassClientRepository.GetValueOrDefault(progress?.SeasonPassId ?? "")?.PremiumPurchasePopupDescLocalizationKey;
        return premiumPurchasePopupViewModel.ShowPopUp(
            new()
            {
                Header = ScriptLocalization.season_pass_premium_purchase_title,
                Desc = string.IsNullOrEmpty(about) ? "" : World.Current.Translations[about],
                OkButtonText = PriceText.Of(prices.PremiumPrice, prices.PremiumPriceCurrencyId),
                PopupActions = GenericPopupActions.Close | GenericPopupActions.Ok,
                ContentVisual = seasonHero.Value is { } hero ? FighterPictures.FindFigure(hero.CharacterId.Id) : null,
            },
            popupNavigator);
    }

    private IObservable<Unit> BuyPremium() => ShowPremiumPurchasePopUp(navigator).TakeLast(1).WhereTrue().SelectMany(_ => PurchaseSeasonPass());

    /// <summary>
    /// Buys the premium track, and shows its ticket. The rewards are unlocked by the next progress, which is fetched when the player
    /// returns to this screen.
    /// </summary>
    private IObservable<Unit> PurchaseSeasonPass() => SeasonPurchase.Settle(
        seasonPassService.PurchaseSeasonPassPremium(new() { SeasonPassId = progress!.SeasonPassId }),
        prices.PremiumPrice,
        prices.PremiumPriceCurrencyId,
        () =>
        {
            isSeasonPassPremiumActive.Value = true;
            if (!ServiceLocator.TryResolve<IRewardsViewModel>(out var rewards))
                return Observable.Return(Unit.Default);

            var ticket = itemRepository.SeasonPassTicketItemData.ToInventoryItem(itemRepository, 1);
            return rewards.ShowRevealOnly([ticket], ScriptTerms.ui_quest_service_general_error).AsUnit();
        });
}
