using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;
using Borvane.Game.Core;

namespace Borvane.Client.Shop;

/// <summary>Builds the shop: a street of stalls.</summary>
public static class ShopScreen
{
    private const float Top = 120;
    private const float Margin = 14;

    /// <param name="questions">Asks the player to confirm a purchase.</param>
    public static PanelRoute AddTo(Widget screen, GenericPopupViewModelProvider questions)
    {
        var place = screen.AddLayer("shop");
        var page = Page.Open(place, Awning.Shop, ScriptTerms.ui_lobby_shop, sign: ItemPictures.Sign("shop"));
        var street = page.Add(new Stack { Width = Length.Fill, Height = Length.Fill, Padding = new(0, 0, Top, 0) })
            .Add(new Scroll { Width = Length.Fill, Height = Length.Fill, IsHorizontal = true, Skin = ScrollSkin.Plain }, "street");
        var stalls = street.Add(new Row { Gap = 18, Width = Length.Fill, Height = Length.Fill });

        // If there is more room than the stalls need, they are centred.
        stalls.Add(new Stack { Width = Length.Fill with { AtLeast = Margin } });
        var container = stalls.Add(new Row { Gap = 18, Height = Length.Fill }, "stalls");
        stalls.Add(new Stack { Width = Length.Fill with { AtLeast = Margin } });
        place.Object.Add(new InGameShopPanelViewModelProvider
        {
            GenericPopupViewModelProvider = questions, HardCurrencyItemData = place.World.Assets.Get<ItemData>("currency_hard"),
        });
        var view = page.Object.Add(new InGameShopPanelView
        {
            CanvasGroup = page.Object.Add(new WidgetGroup()),
            DefaultControl = page.Back,
            CloseButton = page.Back,
            ShopCategoryContainer = container,
            ShopCategoryScroll = street,
            CurrencyContainerView = page.Purse.AddPlayerCurrencies(),
            LoadingIndicator = page.Add(new Spinner { Width = 64, Height = 64 }),
        });
        return place.Object.Add(new PanelRoute { View = view, Transition = page.AddMotion(), Blend = 1 });
    }
}
