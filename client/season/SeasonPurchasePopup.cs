using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;
using Borvane.Game.Core;

namespace Borvane.Client.Season;

/// <summary>Builds the popup that asks before a purchase for the season. For the premium track, it also shows the season's hero.</summary>
internal static class SeasonPurchasePopup
{
    public static GenericPopupViewModelProvider AddTo(Widget popups, string name)
    {
        var place = popups.AddLayer(name);
        var box = Box.Open(place, Awning.Season, 724, canClose: true);
        var row = box.Content.Add(new Row { Gap = 28, Width = Length.Fill });
        var hero = row.Add(new Picture { Width = 190, Height = 316 });
        var words = row.Add(new Column { Gap = 22, Width = Length.Fill });
        var header = AddLine(words, TextStyle.BoxTitle);
        var text = AddLine(words, TextStyle.Text with { Size = 20 });
        var buy = words.AddBlock(Paint.Honey, ButtonSize.Large);
        buy.Width = 230;
        var price = buy.Add(new Row { Gap = 8 });
        price.Add(new Picture { Shown = ItemPictures.Find(popups.World.Assets.Get<ItemData>("currency_hard")), Width = 44, Height = 44 });
        var view = box.Object.Add(new GenericPopupView
        {
            CanvasGroup = box.Object.Add(new WidgetGroup()),
            Canvas = box.Canvas,
            HeaderText = header,
            DescText = text,
            ContentImage = hero,
            OkButtonUis = new Dictionary<GenericPopupOkButtonType, ButtonUi>
            {
                [GenericPopupOkButtonType.Default] = buy.Object.Add(new ButtonUi { Button = buy, Text = price.AddLabel(TextStyle.Head) }),
            },
            CloseButton = box.Close!.Object.Add(new ButtonUi { Button = box.Close }),
            RestoreToDefaultSelectable = true,
            AutoRecoverSelection = true,
        });
        return place.Object.Add(new GenericPopupViewModelProvider { PopUpRoute = box.AddRoute(place, view) });
    }

    private static Label AddLine(Column words, TextStyle style)
    {
        var line = words.AddParagraph(style);
        line.Align = TextAlign.Center;
        return line;
    }
}
