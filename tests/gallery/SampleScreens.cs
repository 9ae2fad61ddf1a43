using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;
using Borvane.Engine;
using Borvane.Game.Core;

namespace Borvane.Tests.Gallery;

/// <summary>Sample screens that show many kinds of widgets together, so that their looks can be compared.</summary>
internal static class SampleScreens
{
    private static readonly string[] Grenades =
    [
        "goldendragon_legendary", "rainbow_legendary", "skullandbones_legendary", "name1_epic", "name2_epic", "name3_epic", "name1_rare", "name2_rare", "name3_rare",
        "name1_uncommon", "name2_uncommon", "name3_uncommon", "default",
    ];

    /// <summary>Many items in a grid, and the details of one of them.</summary>
    public static void Items(ScreenRoot root)
    {
        var page = Page.Open(root, Awning.Inventory, text: "Inventory", sign: ItemPictures.Sign("inventory"));
        page.Beside.AddIconButton(Icons.Info, size: ButtonSize.Small);
        page.Purse.AddPurse(Samples.Picture("currency_soft"), "2450", hasMore: true);
        page.Purse.AddPurse(Samples.Picture("currency_hard"), "180", hasMore: true);

        var row = page.Body.Add(new Row { Gap = 26, Width = Length.Fill, Height = Length.Fill });
        var left = row.Add(new Column { Gap = 14, Width = Length.Share(7), Height = Length.Fill });
        var tabs = left.Add(new Row { Gap = 8, Width = Length.Fill, Height = 54 });
        var group = tabs.Object.Add(new ToggleGroup());
        tabs.AddTab(Samples.Picture("gadget_grenade_default"), text: "Grenades", group: group).IsOn = true;
        tabs.AddTab(Samples.Picture("blueprint_rare_1"), text: "Blueprints", group: group).Add(new Dot());
        tabs.AddTab(Samples.Picture("part_coolant_rare"), text: "Materials", group: group);
        tabs.Add(new Stack { Width = Length.Fill });
        var order = tabs.AddDropdown();
        order.Options = ["Rarity", "Name", "Newest"];
        order.Chosen = 0;

        var items = Grenades.Select(name => Samples.Item("gadget_grenade_" + name)).ToArray();
        var cells = new Dictionary<Button, ItemCell>();
        var list = left.Add(new ItemList<Button>
        {
            Cell = new(96, 96),
            Gap = 22,
            Width = Length.Fill,
            Height = Length.Fill,
            Padding = 18,
            Skin = ScrollSkin.Glass,
            Make = into =>
            {
                var cell = into.AddCell();
                cells[cell.Button] = cell;
                return cell.Button;
            },
            Show = (button, index) =>
            {
                var item = items[index % items.Length];
                cells[button].Rarity = item.Rarity;
                cells[button].Picture = ItemPictures.Find(item);
                cells[button].Badge = index switch
                {
                    1 => CellBadge.New,
                    2 or 9 => CellBadge.Done,
                    _ => CellBadge.None,
                };
            },
        });
        list.Reset(40);
        AddDetails(row, items[0]);
    }

    /// <summary>Sliders, a code, a chart and buttons.</summary>
    public static void Fields(ScreenRoot root)
    {
        var page = Page.Open(root, Awning.Settings, text: "Settings");
        var row = page.Body.Add(new Row { Gap = 26, Width = Length.Fill, Height = Length.Fill });
        var left = row.Add(new Column { Gap = 18, Width = Length.Fill, Height = Length.Fill });
        var sounds = left.Add(new Column { Gap = 20, Width = Length.Fill, Padding = 26, Skin = Plate.Glass });
        foreach (var (icon, name, value) in new[] { (Icons.MusicNote, "Music", 0.6f), (Icons.VolumeUp, "Sound effects", 0.8f) })
        {
            var line = sounds.Add(new Row { Gap = 18, Width = Length.Fill });
            line.Add(new Stack { Width = 46, Height = 46, Skin = Plate.Sign }).AddIcon(icon, 30);
            line.AddLabel(TextStyle.Row, text: name).Width = 150;
            line.AddSlider().Value = value;
            var number = line.AddLabel(TextStyle.Row, text: $"{value * 100:0}");
            number.Width = 40;
            number.Align = TextAlign.Right;
        }

        var code = left.Add(new Column { Gap = 16, Width = Length.Fill, Padding = 26, Skin = Plate.Glass });
        code.AddCode(6, "0123456789").Text = "9071";
        code.AddLabel(TextStyle.Note, text: "Match code");

        var right = row.Add(new Column { Gap = 18, Width = Length.Fill, Height = Length.Fill });
        var chart = right.Add(new Chart
        {
            Width = Length.Fill, Height = 300, Padding = 18, Skin = Plate.Glass, LineColor = Palette.Honey, EdgeColor = Palette.Ink, LabelFormat = "h:mmtt",
        });
        var start = new DateTime(2026, 12, 1, 15, 0, 0);
        float[] prices =
        [
            10.7f, 10.8f, 11.5f, 12.4f, 13, 13.1f, 13.2f, 13.1f, 12.4f, 12.1f, 12.6f, 12.8f, 12.6f,
            12.4f, 12.8f, 12.9f, 13.3f, 13.9f, 13.1f, 13, 12.2f, 11.7f, 11, 11.7f, 12,
        ];
        chart.Series.Add(new("Price", [.. prices.Select((_, hour) => start.AddHours(hour))], prices));
        chart.Redraw();
        var wide = right.Add(new Row { Gap = 14, Width = Length.Fill });
        wide.AddButton(Paint.Slate, text: "Sign out", icon: Icons.Logout).Width = Length.Fill;
        wide.AddButton(Paint.Tile, text: "Quit game").Width = Length.Fill;
    }

    private static void AddDetails(Row into, ItemData item)
    {
        var details = into.Add(new Column { Gap = 12, Width = Length.Share(4) with { AtLeast = 340 }, Height = Length.Fill, Padding = 24, Skin = Plate.Glass });
        details.Add(new Picture { Shown = ItemPictures.Find(item), Width = 190, Height = Length.Fill with { AtMost = 190 } });
        details.AddLabel(TextStyle.Head, text: "Golden Dragon");
        details.AddLabel(TextStyle.Text with { Color = RarityColors.Of(item.Rarity).Letters }, text: "Legendary");
        var points = details.Add(new Column { Gap = 14, Width = Length.Fill, Padding = new(20, 18), Skin = Plate.Well });
        foreach (var (name, value) in new[] { ("Damage", 10), ("Throw range", 3), ("Blast radius", 5), ("Fuse", 4) })
        {
            var line = points.Add(new Row { Gap = 12, Width = Length.Fill });
            line.AddLabel(TextStyle.Text with { Color = Palette.Soft }, text: name).Width = 108;
            line.Add(new Pips { Points = value, Width = Length.Fill });
        }

        var equip = details.AddButton(Paint.Honey, text: "Equip", size: ButtonSize.Large);
        equip.Width = Length.Fill;
    }
}
