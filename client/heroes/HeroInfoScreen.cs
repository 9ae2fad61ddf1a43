using Borvane.Client.Inventory;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Game.Abilities;
using Borvane.Game.Character;

namespace Borvane.Client.Heroes;

/// <summary>Builds the page with a hero's details. The hero stands at the left, the details are at the right.</summary>
public static class HeroInfoScreen
{
    private const float Slot = 96;

    private static readonly (string Attribute, string Term)[] Stats =
    [
        ("MaxHealth", ScriptTerms.ui_hero_stat_max_health),
        ("MaxArmour", ScriptTerms.ui_hero_stat_max_armour),
        ("MovementSpeed", ScriptTerms.ui_hero_stat_move_speed),
        ("Luck", ScriptTerms.ui_hero_stat_luck),
    ];

    private static readonly Plate SignBack = new()
    {
        Color = Color.Hex(0x8496C8), LowColor = Color.Hex(0x40507A), Rim = Palette.Ink, RimWidth = 3, Corner = 18, Shadow = 4,
    };

    private static readonly Plate LevelBack = new() { Color = Palette.Ink, Corner = 9 };

    /// <param name="popups">The layer above all panels.</param>
    /// <param name="lobbyRoute">Opened when the player has selected a hero.</param>
    /// <param name="stage">Where the hero stands.</param>
    public static PanelRoute AddTo(Widget screen, Widget popups, GenericPopupViewModelProvider questions, Route lobbyRoute, HeroStage stage)
    {
        var place = screen.AddLayer("hero details");
        place.Object.Add(new HeroInfoViewModelProvider
        {
            LobbyRoute = lobbyRoute,
            GenericPopupViewModelProvider = questions,
            HeroTransferConfirmationViewModelProvider = HeroTransferScreen.AddTo(popups),
        });
        var page = Page.Open(place, Awning.Heroes);
        page.SharpTo = HeroStage.SharpTo;
        var purse = page.Purse.AddPlayerCurrencies();
        var row = page.Body.Add(new Row { Gap = 20, Width = Length.Fill, Height = Length.Fill });
        var left = row.Add(new Stack { Width = Length.Fill, Height = Length.Fill });
        var right = row.Add(new Column { Gap = 14, Width = 536, Height = Length.Fill });
        var (name, rarity, number, transfer) = AddName(left);
        var select = left.AddButton(Paint.Honey, ScriptTerms.btn_select, icon: Icons.Check, size: ButtonSize.Large);
        select.Width = 250;
        select.Anchor = At.BottomLeft;

        var about = right.Add(new Row { Gap = 24, Width = Length.Fill, Padding = new(20, 16), Skin = Plate.Glass }, "class");
        var (classIcon, classTitle, classText) = AddClass(about);
        var stats = AddStats(about);
        var (abilityIcon, abilityName, abilityText) = AddAbility(right);
        var things = right.Add(new Row { Gap = 14, Width = Length.Fill, Height = Length.Fill });
        var (gadget, noGadget, classGadget) = AddGadget(things);
        var (perks, classHint, classHintSign) = AddPerks(things);
        var view = page.Object.Add(new HeroInfoView
        {
            CanvasGroup = page.Object.Add(new WidgetGroup()),
            DefaultControl = select,
            CloseButton = page.Back,
            HeroSelectButton = select,
            SelectedSign = select.Object.GetInChildren<Label>()!,
            CharacterView = stage.CharacterView,
            Camera = stage.Camera,
            HeroName = name,
            HeroRarity = rarity,
            CollectibleId = number,
            HeroClassIcon = classIcon,
            HeroClassTitle = classTitle,
            HeroClassDescription = classText,
            HeroStatUi = stats,
            HeroAbilityIcon = abilityIcon,
            HeroAbilityName = abilityName,
            HeroAbilityDescription = abilityText,
            EmptyGadgetSlot = noGadget,
            ClassGadget = classGadget,
            ClassGadgetSign = noGadget.AddClassSign(),
            ClassHint = classHint,
            ClassHintSign = classHintSign,
            HeroEquippedGadgetView = gadget,
            PerkInfoView = perks,
            CurrencyContainerView = purse,
            SentToWalletButton = transfer,
            OnChainAssetObjects = [AddPlatform(transfer), AddPlatform(number)],
        });
        return place.Object.Add(new PanelRoute { View = view, Transition = page.AddMotion(), Blend = 1 });
    }

    private static PlatformToggleableObject AddPlatform(Widget widget) => widget.Object.Add(new PlatformToggleableObject { ToggleSceneObjectActive = false });

    private static (Label Name, Label Rarity, Label Number, Button Transfer) AddName(Widget into)
    {
        var column = into.Add(new Column { Gap = 4, Width = Length.Fill, Anchor = At.TopLeft }, "name");
        var name = column.AddLabel(TextStyle.Huge);
        name.Anchor = At.Left;
        // Wider names would cover the hero's hat.
        name.Width = Length.Share(0.42f) with { AtLeast = 200 };
        name.Fit = TextFit.Shrink;
        var line = column.Add(new Row { Gap = 12, Anchor = At.Left });
        var rarity = line.AddLabel(TextStyle.Row);
        var number = line.AddLabel(TextStyle.Row with { Color = Palette.Soft }, ScriptTerms.ui_hero_info_collectible_id);
        var transfer = column.AddButton(Paint.Slate, ScriptTerms.ui_hero_info_open_nexaport_confirmation_header, icon: Icons.OpenInNew, size: ButtonSize.Small);
        transfer.Anchor = At.Left;
        return (name, rarity, number, transfer);
    }

    private static (Label Icon, Label Title, Label Text) AddClass(Row into)
    {
        var column = into.Add(new Column { Gap = 12, Width = Length.Share(2) });
        var head = column.Add(new Row { Gap = 14, Width = Length.Fill });
        var sign = head.Add(new Stack { Width = 60, Height = 60, Skin = SignBack });
        return (sign.AddIcon("", 38), head.AddLabel(TextStyle.Caption), column.AddParagraph(TextStyle.Note));
    }

    private static HeroStatUi[] AddStats(Row into)
    {
        var column = into.Add(new Column { Gap = 14, Width = Length.Share(3) }, "stats");
        return [.. Stats.Select(stat =>
        {
            var line = column.Add(new Row { Gap = 12, Width = Length.Fill });
            line.AddLabel(TextStyle.Text with { Color = Palette.Soft }, stat.Term).Width = 66;
            var pips = line.Add(new Pips { Width = Length.Fill, Most = into.World.Assets.Get<HeroStatsConfig>("hero_stats").MaxPoints });
            return line.Object.Add(new HeroStatUi { Attribute = into.World.Assets.Get<AttributeScriptableObject>(stat.Attribute), ActiveStatBlocks = pips });
        })];
    }

    private static (Label Icon, Label Name, Label Text) AddAbility(Column into)
    {
        var row = into.Add(new Row { Gap = 16, Width = Length.Fill, Padding = new(20, 16), Skin = Plate.Glass }, "ability");
        var sign = row.Add(new Stack { Width = 76, Height = 76, Skin = Plate.Sign });
        var words = row.Add(new Column { Gap = 6, Width = Length.Fill });
        var name = words.AddLabel(TextStyle.Caption);
        name.Anchor = At.Left;
        return (sign.AddIcon("", 48), name, words.AddParagraph(TextStyle.Note));
    }

    private static (InventoryItemView Gadget, Button Empty, Picture OfClass) AddGadget(Row into)
    {
        const float size = 128;
        var column = into.Add(new Column { Gap = 18, Width = 166, Height = Length.Fill, Padding = 16, Skin = Plate.Glass }, "gadget");
        column.AddLabel(TextStyle.Row, ScriptTerms.ui_hero_info_gadget_slot);
        var place = column.Add(new Stack { Width = size, Height = Length.Fill });
        var gadget = place.AddItemView(size, showQuantity: false);
        var empty = place.Add(new Button { Width = size, Height = size, Skin = SlotSkin.Free }, "slot");
        return (gadget, empty, empty.Add(new Picture { Width = Length.Share(0.9f), Height = Length.Share(0.9f) }));
    }

    private static (HeroPerkUi Perks, Widget ClassHint, ClassSign ClassHintSign) AddPerks(Row into)
    {
        var column = into.Add(new Column { Gap = 18, Width = Length.Fill, Height = Length.Fill, Padding = new(20, 16), Skin = Plate.Glass }, "perks");
        var head = column.Add(new Row { Gap = 14, Anchor = At.Left });
        head.AddLabel(TextStyle.Row, ScriptTerms.ui_inventory_tab_perks);
        var info = head.AddIconButton(Icons.Info, size: ButtonSize.Small);
        var hint = head.Add(new Row { Gap = 6 }, "hint");
        var sign = hint.Add(new ClassSign());
        hint.AddLabel(TextStyle.Note, ScriptTerms.ui_hero_info_class_gift);
        var row = column.Add(new Row { Gap = 14, Height = Length.Fill });
        var buttons = new List<ButtonUi>();
        var levels = new List<PerkLevelView>();
        var signs = new List<ClassSign>();
        var slots = into.World.Assets.All<PerkSlotsConfig>().Max(config => config.PerkData.Count);
        for (var i = 0; i < slots; i++)
        {
            var button = row.Add(new Button { Width = Slot, Height = Slot, Skin = SlotSkin.Free }, "perk");
            var picture = button.Add(new Picture { Width = Slot * 0.95f, Height = Slot * 0.95f });
            var icon = button.AddIcon(Icons.Add, 42);
            buttons.Add(button.Object.Add(new ButtonUi { Button = button, Icon = picture, Text = icon }));
            var level = button.Add(new Stack { Anchor = At.Bottom, Offset = new(0, 3), Width = 38, Height = 22, Skin = LevelBack });
            var number = level.AddLabel(TextStyle.Small with { Size = 15, RimWidth = 0 });
            number.Width = Length.Fill;
            number.Align = TextAlign.Center;
            levels.Add(level.Object.Add(new PerkLevelView { LevelText = number }));
            signs.Add(button.AddClassSign());
        }

        return (column.Object.Add(new HeroPerkUi { InfoButton = info, PerkButtons = buttons, PerkLevelViews = levels, ClassSigns = signs }), hint, sign);
    }
}
