using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;
using Borvane.Engine;
using Borvane.Game.Core;

namespace Borvane.Tests.Gallery;

/// <summary>All parts of screens, in all of their states.</summary>
internal static class PartsScreen
{
    private static readonly (string Name, Color Color)[] Colors =
    [
        ("Ink", Palette.Ink), ("Plate", Palette.Plate), ("Slate", Palette.Slate), ("Soft text", Palette.Soft), ("Cream", Palette.Cream),
        ("Honey", Palette.Honey), ("Leaf", Palette.Leaf), ("Tile", Palette.Tile), ("Sky", Palette.Sky), ("Teal", Palette.Teal), ("Storm", Palette.Storm),
    ];

    private static readonly (string Name, InteractionState State, bool IsSelected)[] States =
    [
        ("Normal", InteractionState.Normal, false), ("Hovered", InteractionState.Highlighted, false), ("Pressed", InteractionState.Pressed, false),
        ("Selected", InteractionState.Normal, true), ("Disabled", InteractionState.Disabled, false),
    ];

    private static readonly string[] Items =
    [
        "currency_season_xp", "part_shells", "part_coolant_uncommon", "gadget_grenade_name2_rare", "gadget_grenade_name1_epic",
        "gadget_grenade_rainbow_legendary", "gadget_grenade_name1_rare",
    ];

    public static void Build(ScreenRoot root)
    {
        root.Add(new Backdrop { Width = Length.Fill, Height = Length.Fill });
        AddColors(Place(root, 28, 20));
        AddButtons(Place(root, 290, 20));
        AddRarities(Place(root, 28, 392));
        AddCells(Place(root, 28, 548));
        AddTabs(Place(root, 742, 336));
        AddBars(Place(root, 742, 446));
        AddKeys(Place(root, 1014, 446));
        AddLetters(Place(root, 742, 586));
    }

    private static Column Place(Widget root, float left, float top) => root.Add(new Column { Anchor = At.TopLeft, Offset = new(left, -top), Gap = 10 });

    private static Widget Head(Widget into, string text)
    {
        into.AddLabel(TextStyle.Row with { Size = 19 }, text: text).Anchor = At.Left;
        return into;
    }

    private static void AddColors(Column into)
    {
        Head(into, "Colours");
        var list = into.Add(new Column { Gap = 5, Anchor = At.Left });
        foreach (var (name, color) in Colors)
        {
            var row = list.Add(new Row { Gap = 10, Anchor = At.Left });
            row.Add(new Stack { Width = 46, Height = 24, Skin = new Plate { Color = color, Rim = Palette.Ink, RimWidth = 2, Corner = 8 } });
            row.AddLabel(TextStyle.Text with { Size = 14 }, text: name).Width = 74;
            row.AddLabel(TextStyle.Note with { Size = 14 }, text: $"{color}");
        }
    }

    private static void AddButtons(Column into)
    {
        Head(into, "Buttons");
        var names = into.Add(new Row { Gap = 14, Anchor = At.Left });
        foreach (var name in States.Select(state => state.Name).Append("Busy"))
        {
            var label = names.AddLabel(TextStyle.Note with { Size = 14 }, text: name);
            label.Width = 138;
            label.Align = TextAlign.Center;
        }

        foreach (var (paint, text) in new[] { (Paint.Honey, "Play"), (Paint.Leaf, "Claim"), (Paint.Slate, "Cancel"), (Paint.Tile, "Quit") })
        {
            var row = into.Add(new Row { Gap = 14, Anchor = At.Left });
            var busy = row.AddButton(paint, text: text);
            foreach (var (_, state, isSelected) in States)
                AddButtonInState(row, busy.Skin!, state, isSelected, text);

            busy.Width = 138;
            busy.Height = 50;
            busy.IsBusy = true;
            busy.Object.MoveAmongSiblings(States.Length);
        }
    }

    private static void AddButtonInState(Row into, Skin skin, InteractionState state, bool isSelected, string text)
    {
        var button = into.Add(new ControlInState(state, isSelected) { Width = 138, Height = 50, Padding = new(4, 4, 0, 4), Skin = skin });
        button.AddLabel(TextStyle.Caption with { Size = 22, Color = state == InteractionState.Disabled ? Palette.OffLetters : Color.White }, text: text);
    }

    private static void AddRarities(Column into)
    {
        Head(into, "Rarities");
        var row = into.Add(new Row { Gap = 12 });
        foreach (var (rarity, item) in Enum.GetValues<Rarity>().Zip(Items))
            AddCell(row, $"{rarity}", rarity, item);
    }

    private static void AddCells(Column into)
    {
        Head(into, "Cells");
        var row = into.Add(new Row { Gap = 12 });
        AddCell(row, "Amount", Rarity.Rare, "gadget_grenade_name3_rare").Amount = "x12";
        AddCell(row, "Normal", Rarity.Rare, "gadget_grenade_name3_rare");
        AddCell(row, "New", Rarity.Rare, "gadget_grenade_name3_rare").Badge = CellBadge.New;
        AddCell(row, "Equipped", Rarity.Rare, "gadget_grenade_name3_rare").Badge = CellBadge.Done;
        var upgrade = AddCell(row, "Upgrade", Rarity.Epic, "perk_ace_thick_skin_03");
        upgrade.Badge = CellBadge.Upgrade;
        upgrade.Level = "III";
        AddCell(row, "Locked", Rarity.Common, "currency_soft").Badge = CellBadge.Locked;
        AddCell(row, "Chance", Rarity.Uncommon, "part_blastdust_uncommon").Amount = "12.50%";
    }

    private static ItemCell AddCell(Row into, string name, Rarity rarity, string item)
    {
        var column = into.Add(new Column { Gap = 5, Width = 84 });
        var cell = column.AddCell(80);
        cell.Rarity = rarity;
        cell.Picture = Samples.Picture(item);
        column.AddLabel(TextStyle.Note with { Size = 14 }, text: name);
        return cell;
    }

    private static void AddTabs(Column into)
    {
        Head(into, "Tabs");
        var row = into.Add(new Row { Gap = 8, Anchor = At.Left });
        var group = row.Object.Add(new ToggleGroup());
        row.AddTab(ItemPictures.Sign("inventory"), text: "Grenades", group: group).IsOn = true;
        row.AddTab(ItemPictures.Sign("heroes"), text: "Heroes", group: group).AddRedDot(showCount: true).SetNotificationCount(12);
        row.AddTab(ItemPictures.Sign("trophy"), text: "Trophies", group: group);
        row.AddTab(ItemPictures.Sign("quests"), text: "Quests", group: group).IsInteractable = false;
        row.AddSmallTab(text: "7 days", group: group);
    }

    private static void AddBars(Column into)
    {
        into.Width = 240;
        Head(into, "Bars");
        into.AddBar(BarSkin.Teal, 0.55f, "55 / 100");
        into.AddBar(BarSkin.Leaf, 1, "200 / 200");
        into.AddBar(BarSkin.Honey, 1, "MAX");
    }

    private static void AddKeys(Column into)
    {
        Head(into, "Keys and purse");
        var keys = into.Add(new Row { Gap = 6, Anchor = At.Left });
        keys.AddKey("W");
        keys.AddKey("Space");
        keys.AddKey(Icons.Mouse);
        keys.AddKey("A", isRound: true, Color.Hex(0xA9F07C));
        keys.AddKey("B", isRound: true, Color.Hex(0xFF9D86));
        var purse = into.Add(new Stack { Anchor = At.Left });
        purse.AddPurse(Samples.Picture("currency_soft"), "2450", hasMore: true);
    }

    private static void AddLetters(Column into)
    {
        Head(into, "Letters");
        var row = into.Add(new Row { Gap = 14, Anchor = At.Left });
        row.AddLabel(TextStyle.Title, text: "Title 40");
        row.AddLabel(TextStyle.Head, text: "Head 28");
        row.AddLabel(TextStyle.Row, text: "Row 21");
        row.AddLabel(TextStyle.Row, text: "\u0645\u064F\u062D\u0645\u062F \u0633\u0644\u0627\u0645 \u05E9\u05DC\u05D5\u05DD");
        row = into.Add(new Row { Gap = 6, Anchor = At.Left });
        row.AddLabel(TextStyle.Text, text: "Text 17 reads like this.");
        row.AddLabel(TextStyle.Note, text: "Side notes have 15.");
        row.AddLabel(TextStyle.Text, text: "\u067E\u0631\u0648\u06CC\u0632 7 (\u05E0\u05D5\u05E2\u05D4)");
    }

    private sealed class Backdrop : Widget
    {
        protected override void Draw(ScreenText screen)
        {
            screen.Blur();
            screen.Box(Area.Middle, Area.Size, 0, Palette.Ink.WithOpacity(0.55f), lowColor: Palette.Ink.WithOpacity(0.8f));
        }
    }
}
