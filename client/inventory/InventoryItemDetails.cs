using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;

namespace Borvane.Client.Inventory;

/// <summary>Builds the part of the inventory that shows the details of the selected item.</summary>
internal static class InventoryItemDetails
{
    private const int StatCount = 4;
    private const float PictureSize = 190;
    private const float ActionHeight = 66;

    public static InventoryItemDetailsView AddItemDetails(this Widget into)
    {
        var plate = into.Add(new Stack { Width = Length.Share(4) with { AtLeast = 340 }, Height = Length.Fill, Skin = Plate.Glass }, "details");
        var nothing = plate.AddParagraph(TextStyle.Text with { Color = Palette.Soft }, ScriptTerms.ui_inventory_no_selected_item);
        nothing.Align = TextAlign.Center;
        nothing.Padding = 40;

        var item = plate.AddLayer();
        var glow = item.Add(new RarityGlow { Width = Length.Fill, Height = PictureSize + 36, Anchor = At.Top });
        var column = item.Add(new Column { Gap = 10, Width = Length.Fill, Height = Length.Fill, Padding = new(20, 20, 18, ActionHeight + 30) });
        var picture = column.AddItemView(PictureSize, showQuantity: false);

        // The picture shrinks when the texts need its room.
        picture.Cell.Button.Height = Length.Fill with { AtMost = PictureSize };
        picture.SetBackgroundDisabled(true);
        picture.SetButtonEnabled(false);
        var name = column.AddParagraph(TextStyle.Head with { Size = 30 });
        name.Align = TextAlign.Center;
        var rarity = column.AddLabel(TextStyle.Text);

        var stats = column.Add(new Column { Gap = 10, Width = Length.Fill, Padding = new(18, 14), Skin = Plate.Well }, "stats");
        var rows = Enumerable.Range(0, StatCount).Select(_ => AddStat(stats)).ToArray();
        var description = column.AddParagraph(TextStyle.Text with { Color = Palette.Soft });
        description.Align = TextAlign.Center;

        var status = column.Add(new Row { Gap = 10, Height = 46, Padding = new(14, 3) }, "status");
        var hero = status.AddItemView(40, showQuantity: false);
        hero.SetButtonEnabled(false);
        var statusText = status.AddLabel(TextStyle.Row with { Size = 19 });

        var buttons = item.Add(new Row { Gap = 12, Width = Length.Fill, Height = ActionHeight, Padding = new(20, 0) }, "actions");
        buttons.Anchor = At.Bottom;
        buttons.Offset = new(0, 18);
        var act = buttons.AddButton(Paint.Honey, size: ButtonSize.Large, name: "action");
        act.Width = Length.Fill;
        var equip = AddPriced(buttons, Paint.Honey);
        var upgrade = AddPriced(buttons, Paint.Slate);

        var corner = item.Add(new Row { Anchor = At.TopRight, Offset = new(-14, -14) }, "info");
        var trade = item.Add(new Stack { Anchor = At.TopLeft, Offset = new(14, -14), Padding = 8, Skin = Plate.Well }, "tradable");
        trade.AddIcon(Icons.Handshake, 28, Palette.Teal);
        return plate.Object.Add(new InventoryItemDetailsView
        {
            OnItemSelectedActive = item,
            OnItemSelectedInactive = nothing,
            ItemName = name,
            ItemRarity = rarity,
            Glow = glow,
            ItemView = picture,
            Description = description,
            StatsContainer = stats,
            StatUi = rows,
            TradableAsset = trade,
            StatusMessageParent = status,
            StatusMessageText = statusText,
            StatusMessageHeroView = hero,
            CallToActionButton = act,
            CallToActionButtonText = act.Object.GetInChildren<Label>()!,
            CallToEquipToggleButton = equip,
            CallToUpgradeButton = upgrade,
            InfoButton = corner.AddIconButton(Icons.Info, size: ButtonSize.Small),
            ItemActionInfoButton = corner.AddIconButton(Icons.Info, size: ButtonSize.Small),
            ItemAction2InfoButton = corner.AddIconButton(Icons.Info, size: ButtonSize.Small),
        });
    }

    private static InventoryItemStatUi AddStat(Column into)
    {
        var row = into.Add(new Row { Gap = 12, Width = Length.Fill });
        var name = row.AddLabel(TextStyle.Text with { Color = Palette.Soft });
        name.Width = 108;
        return row.Object.Add(new InventoryItemStatUi { StatName = name, ActiveStatBlocks = row.Add(new Pips { Width = Length.Fill }) });
    }

    private static PricedButton AddPriced(Row into, Paint paint)
    {
        var button = into.AddBlock(paint, ButtonSize.Large);
        button.Width = Length.Fill;
        button.Padding = new(8, 8, 4, 11);
        var lines = button.Add(new Column());
        var caption = lines.AddLabel(TextStyle.Caption with { Size = 22 });
        var line = lines.Add(new Row { Gap = 4 });
        return new(button, caption, line.Add(new Picture { Width = 22, Height = 22 }), line.AddLabel(TextStyle.Small));
    }
}
