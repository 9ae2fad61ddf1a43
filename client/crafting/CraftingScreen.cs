using Borvane.Client.Inventory;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;

namespace Borvane.Client.Crafting;

/// <summary>Builds the popups for crafting, and those that open over them.</summary>
public static class CraftingScreen
{
    private const float Width = 848;
    private const float SideWidth = 248;

    /// <param name="boxes">The layer for these popups, below those that explain an item.</param>
    public static (
        BlueprintCraftingViewModelProvider Blueprints,
        BlueprintCraftingViewModelProvider Perks,
        ShellCraftingViewModelProvider Shells) AddTo(Widget boxes)
    {
        var crafting = boxes.AddLayer("crafting");
        var above = boxes.AddLayer("above crafting");
        var navigator = above.Object.Add(new NavigatorViewModelProvider());
        var overlays = boxes.AddLayer("over crafting");
        var overlayNavigator = overlays.Object.Add(new NavigatorViewModelProvider());
        AddConfirmation(above);
        CraftingItemCountResetItemView.AddTo(above);
        RefreshInventoryOverlayViewModelProvider.AddTo(overlays);
        return (
            AddBox(crafting, "blueprints", isPriced: false, navigator, overlayNavigator),
            AddBox(crafting, "perks", isPriced: true, navigator, overlayNavigator),
            ShellCraftingScreen.AddTo(crafting, above, navigator, overlayNavigator));
    }

    private static BlueprintCraftingViewModelProvider AddBox(
        Widget into, string name, bool isPriced, NavigatorViewModelProvider subNavigator, NavigatorViewModelProvider overlayNavigator)
    {
        var place = into.AddLayer(name);
        var box = Box.Open(place, Awning.Inventory, Width, canClose: true);
        box.Content.Skin = DraftSkin.Paper;
        box.Content.Gap = 12;
        var header = GenericPopup.AddLine(box, TextStyle.Text with { Size = 18, Color = Color.Hex(0xDBE8FF) });
        var title = GenericPopup.AddLine(box, TextStyle.BoxTitle);
        var row = box.Content.Add(new Row { Gap = 12, Width = Length.Fill, Height = 200 });
        var materials = AddSide(
            row,
            ScriptTerms.ui_crafting_materials_required,
            static cells => cells.AddMaterial(),
            [new(1, 2, new(98)), new(3, 6, new(76))]);
        var (dial, rate, most) = AddDial(row);
        var outcomes = AddSide(
            row,
            null,
            static cells => cells.AddItemView(),
            [new(1, 1, new(148)), new(2, 4, new(96)), new(5, 9, new(64)), new(10, 100, new(44))]);
        var upgrade = box.Content.AddUpgradeInfo();

        var coolant = box.Content.Add(new Row { Gap = 18, Width = Length.Fill, Height = 84, Padding = new(20, 0), Skin = DraftSkin.Field }, "coolant");
        var modifier = coolant.AddItemView(70);
        var explanation = coolant.AddParagraph(TextStyle.Text with { Size = 19 }, ScriptTerms.ui_crafting_blueprint_use_coolant_info);
        var less = coolant.AddIconButton(Icons.Remove);
        var count = coolant.AddLabel(TextStyle.Head with { Size = 32 });
        count.Width = 64;
        count.Align = TextAlign.Center;
        var more = coolant.AddIconButton(Icons.Add);

        var bottom = box.Content.Add(new Row { Gap = 24, Width = Length.Fill, Height = 76 });
        var notes = bottom.Add(new Column { Gap = 4, Width = Length.Fill });
        var notice = notes.AddParagraph(TextStyle.Note with { Color = Color.Hex(0xE4EEFF) });
        var missing = notes.AddParagraph(TextStyle.Row with { Color = Color.Hex(0xFF9D86) }, ScriptTerms.ui_blueprint_crafting_missing_materials);
        var view = box.Object.Add(new BlueprintCraftingView
        {
            CanvasGroup = box.Object.Add(new WidgetGroup()),
            HeaderText = header,
            TitleText = title,
            OkButton = isPriced ? AddPriced(bottom, 300) : AddOk(bottom),
            CloseButton = box.Close!.Object.Add(new ButtonUi { Button = box.Close }),
            SuccessRate = rate,
            Dial = dial,
            SuccessRateMaxFeedback = most,
            CraftingSuccessPossibleOutcomeGroup = outcomes,
            MaterialsRequiredGroup = materials,
            SuccessRateModifierPlace = coolant,
            SuccessRateModifierText = explanation,
            SuccessRateModifierItemView = modifier,
            SelectedCoolantCount = count,
            IncrementCoolantCountButton = more,
            DecrementCoolantCountButton = less,
            UnableToCraftLabel = missing,
            UpgradeInfoView = upgrade,
            Notice = notice,
            RestoreToDefaultSelectable = true,
            AutoRecoverSelection = true,
        });
        return place.Object.Add(new BlueprintCraftingViewModelProvider
        {
            PopUpRoute = box.AddRoute(place, view), SubNavigator = subNavigator, OverlayNavigator = overlayNavigator,
        });
    }

    private static InventoryItemViewLayoutGroup AddSide(Row into, string? term, Func<Widget, InventoryItemView> make, LayoutElementSetting[] sizes)
    {
        var side = into.Add(new Column { Gap = 12, Width = SideWidth });
        if (term is not null)
            side.AddLabel(TextStyle.Row, term);

        return AddCells(side, SideWidth, make, sizes);
    }

    private static InventoryItemViewLayoutGroup AddCells(Widget into, float width, Func<Widget, InventoryItemView> make, LayoutElementSetting[] sizes) => into
        .Add(new Grid { Cell = new(96), Gap = 11, Width = width }, "cells")
        .Object.Add(new InventoryItemViewLayoutGroup { Make = make, LayoutElementSettings = sizes });

    private static CraftingMaterialView AddMaterial(this Widget into)
    {
        var cell = into.AddCell();
        return cell.Button.Object.Add(new CraftingMaterialView { Cell = cell });
    }

    private static (SuccessDial Dial, Label Rate, Label Most) AddDial(Row into)
    {
        var place = into.AddLayer();
        var dial = place.Add(new SuccessDial { Width = 300, Height = 168, Anchor = At.Top, Offset = new(0, -6) });
        var rate = place.AddLabel(TextStyle.Huge with { Size = 72 });
        rate.Width = 210;
        rate.Align = TextAlign.Center;
        rate.Anchor = At.Bottom;
        rate.Offset = new(0, 38);
        var most = place.AddLabel(TextStyle.Small, ScriptTerms.ui_blueprint_crafting_success_rate_max_feedback);
        most.Width = Length.Fill;
        most.Align = TextAlign.Center;
        most.Anchor = At.Bottom;
        return (dial, rate, most);
    }

    private static ButtonUi AddOk(Row into)
    {
        var ok = GenericPopup.AddButton(into, "ok", Paint.Honey);
        ok.Button.Width = 300;
        ok.Text!.Term = ScriptTerms.btn_craft;
        return ok;
    }

    /// <summary>Adds a button with a price.</summary>
    private static ButtonUi AddPriced(Row into, float width)
    {
        var button = into.AddBlock(Paint.Honey, ButtonSize.Large);
        button.Width = width;
        var line = button.Add(new Row { Gap = 10 });
        line.AddLabel(TextStyle.Caption with { Size = 28 }, ScriptTerms.btn_upgrade);
        var icon = line.Add(new Picture { Width = 38, Height = 38 });
        return button.Object.Add(new ButtonUi { Button = button, Icon = icon, Text = line.AddLabel(TextStyle.Caption with { Size = 28 }) });
    }

    private static void AddConfirmation(Widget above)
    {
        var place = above.AddLayer("confirmation");
        var box = Box.Open(place, Awning.Inventory, 700);
        box.Content.Skin = DraftSkin.Paper;
        var header = GenericPopup.AddLine(box, TextStyle.BoxTitle);
        var blueprint = box.Content.Add(new Column { Gap = 14, Width = Length.Fill }, "blueprint");
        var (blueprintError, blueprintTitle) = AddMessages(blueprint);
        var materials = AddCells(blueprint, 560, static cells => cells.AddMaterial(), [new(1, 5, new(96)), new(6, 12, new(78))]);
        var footer = blueprint.AddParagraph(TextStyle.Text);
        footer.Align = TextAlign.Center;

        var shells = ShellCraftingScreen.AddQuestion(box.Content);
        var perk = box.Content.Add(new Column { Gap = 14, Width = Length.Fill }, "perk");
        var (perkError, perkTitle) = AddMessages(perk);
        var cell = perk.AddItemView(120, showQuantity: false);
        cell.SetButtonEnabled(false);
        var upgrade = perk.AddUpgradeInfo();
        var buttons = GenericPopup.AddButtonRow(box);
        var cancel = GenericPopup.AddButton(buttons, "cancel", Paint.Slate);
        var ok = GenericPopup.AddButton(buttons, "ok", Paint.Honey);
        var view = box.Object.Add(new CraftingConfirmationPopupView
        {
            CanvasGroup = box.Object.Add(new WidgetGroup()),
            HeaderText = header,
            CancelButton = cancel,
            OkDefaultButton = ok,
            UpgradeButton = AddPriced(buttons, 280),
            ConfirmationViews = new Dictionary<CraftingType, (Widget, IConfirmationView)>
            {
                [CraftingType.Shell] = shells,
                [CraftingType.Blueprint] = (blueprint, blueprint.Object.Add(new BlueprintCraftingConfirmationView
                {
                    Title = blueprintTitle, ErrorMessageTitle = blueprintError, ErrorMessageFooter = footer, MaterialsRequiredGroup = materials,
                })),
                [CraftingType.Perk] = (perk, perk.Object.Add(new PerkCraftingConfirmationView
                {
                    Title = perkTitle, ErrorMessageTitle = perkError, InventoryItemView = cell, UpgradeInfoView = upgrade,
                })),
            },
            RestoreToDefaultSelectable = true,
            AutoRecoverSelection = true,
        });
        place.Object.Add(new CraftingConfirmationPopupViewModelProvider { PopUpRoute = box.AddRoute(place, view) });
    }

    private static (Label Error, Label Title) AddMessages(Column into)
    {
        var error = into.AddParagraph(TextStyle.Row with { Color = Color.Hex(0xFF9D86) });
        var title = into.AddParagraph(TextStyle.Text with { Size = 20 });
        error.Align = title.Align = TextAlign.Center;
        return (error, title);
    }
}
