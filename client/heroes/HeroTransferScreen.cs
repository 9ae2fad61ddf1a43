using Borvane.Client.Inventory;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;

namespace Borvane.Client.Heroes;

/// <summary>Builds the question that is asked before a hero is transferred.</summary>
public static class HeroTransferScreen
{
    private const float Cell = 96;

    public static HeroTransferConfirmationViewModelProvider AddTo(Widget screen)
    {
        var place = screen.AddLayer("hero transfer");
        var box = Box.Open(place, Awning.Heroes);
        var header = GenericPopup.AddLine(box, TextStyle.BoxTitle);
        var row = box.Content.Add(new Row { Gap = 20 });
        var hero = row.AddHeroView(new(120, 132));
        hero.SetButtonEnabled(false);
        var words = row.Add(new Column { Gap = 14 });
        var name = words.AddLabel(TextStyle.Head);
        name.Anchor = At.Left;
        var things = words.Add(new Row { Gap = 14, Anchor = At.Left });
        var gadget = things.AddItemView(Cell, showQuantity: false);
        gadget.SetButtonEnabled(false);
        var noGadget = things.AddEmptySlot(Cell, Icons.Bomb);
        var perks = things.Add(new Stack { Width = Cell, Height = Cell, Skin = Plate.Well }, "perks");
        perks.Add(new Picture { Width = Cell * 0.8f, Height = Cell * 0.8f, Shown = ItemPictures.Sign("perks") });
        var count = perks.AddLabel(TextStyle.Small);
        count.Anchor = At.BottomRight;
        count.Offset = new(-7, 3);
        var noPerks = things.AddEmptySlot(Cell, Icons.MilitaryTech);
        var title = GenericPopup.AddLine(box, TextStyle.Head);
        var text = GenericPopup.AddLine(box, TextStyle.Text with { Size = 20 });
        var buttons = GenericPopup.AddButtonRow(box);
        var cancel = GenericPopup.AddButton(buttons, "cancel", Paint.Slate);
        var ok = GenericPopup.AddButton(buttons, "ok", Paint.Honey, Icons.OpenInNew);
        var view = box.Object.Add(new HeroTransferConfirmationView
        {
            CanvasGroup = box.Object.Add(new WidgetGroup()),
            HeaderText = header,
            TitleText = title,
            DescText = text,
            OkButton = ok,
            CancelButton = cancel,
            HeroLabel = name,
            HeroRosterProfileView = hero,
            EmptyGadgetSlot = noGadget,
            GadgetItemView = gadget,
            EmptyPerksSlot = noPerks,
            PerksSlot = perks,
            EquippedPerksCount = count,
        });
        return place.Object.Add(new HeroTransferConfirmationViewModelProvider { PopUpRoute = box.AddRoute(place, view) });
    }
}
