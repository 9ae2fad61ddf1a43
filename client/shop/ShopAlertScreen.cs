using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Game.Core;

namespace Borvane.Client.Shop;

/// <summary>Builds the alert about a missing currency.</summary>
public static class ShopAlertScreen
{
    public static ShopAlertPopupViewModelProvider AddTo(Widget screen)
    {
        var place = screen.AddLayer("missing currency");
        var box = Box.Open(place, Awning.Shop);
        var header = GenericPopup.AddLine(box, TextStyle.BoxTitle);
        var missing = box.Content.Add(new Row { Gap = 14, Padding = new(26, 12), Skin = Plate.Well }, "missing");
        var currency = missing.Add(new Stack { Width = 76, Height = 76 }, "currency");
        var icon = currency.Add(new Picture { Width = Length.Fill, Height = Length.Fill });
        var quantity = missing.AddLabel(TextStyle.Head);
        var title = GenericPopup.AddLine(box, TextStyle.Head);
        var text = GenericPopup.AddLine(box, TextStyle.Text with { Size = 20 });
        var buttons = GenericPopup.AddButtonRow(box);
        var view = box.Object.Add(new ShopAlertPopupView
        {
            CanvasGroup = box.Object.Add(new WidgetGroup()),
            HeaderText = header,
            TitleText = title,
            DescText = text,
            CancelButton = GenericPopup.AddButton(buttons, "cancel", Paint.Slate),
            OkButton = GenericPopup.AddButton(buttons, "ok", Paint.Honey),
            CurrencyContainer = currency,
            CurrencyIcon = icon,
            CurrencyQuantity = quantity,
        });
        return place.Object.Add(new ShopAlertPopupViewModelProvider
        {
            PopUpRoute = box.AddRoute(place, view),
            SoftCurrencyId = screen.World.Assets.Get<ItemData>("currency_soft").ItemId,
            HardCurrencyId = screen.World.Assets.Get<ItemData>("currency_hard").ItemId,
        });
    }
}
