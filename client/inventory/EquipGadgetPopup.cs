using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;
using Borvane.Protocol.Assets;

namespace Borvane.Client.Inventory;

/// <summary>Shows the item, the hero that gets it, and the one that wears it now.</summary>
public sealed class EquipGadgetPopupView : PopupView<EquipGadgetPopupViewModel>
{
    private static readonly Color DescriptionDefaultColor = Color.White;
    private static readonly Color DescriptionErrorColor = Color.Hex(0xFF8468);

    public required Label Description { get; init; }

    public required InventoryItemView SelectedGadget { get; init; }

    public required InventoryItemView EquippedToHeroView { get; init; }

    public required InventoryItemView TargetHeroView { get; init; }

    public required ButtonUi OkDefaultButton { get; init; }

    /// <summary>The ok button for a perk, which shows the price.</summary>
    public required ButtonUi EquipButton { get; init; }

    public override ButtonUi OkButton =>
        ViewModel?.GadgetInventoryItemViewModel.Value?.ItemData?.ItemCollection.CollectionType == CollectionType.Perk ? EquipButton : OkDefaultButton;

    protected override void Created()
    {
        base.Created();
        WhenActivated((popup, group) =>
        {
            popup.DescriptionTerm.Listen(this, group, term => Description.Term = term);
            popup.CanEquipGadget.Listen(this, group, canEquip => Description.Color = canEquip ? DescriptionDefaultColor : DescriptionErrorColor);
            popup.GadgetInventoryItemViewModel.WhereNotNull().Listen(this, group, cell =>
            {
                SelectedGadget.UpdateView(cell);
                SelectedGadget.SetLevelEnabled(true);
            });
            popup.EquippedToHeroViewModel.Listen(this, group, hero =>
            {
                EquippedToHeroView.Object.Parent!.IsActive = hero is not null;
                if (hero is not null)
                    EquippedToHeroView.UpdateView(hero);
            });
            popup.TargetHeroViewModel.WhereNotNull().Listen(this, group, TargetHeroView.UpdateView);
        });
        WhenInteractable((popup, group) => popup.CanEquipGadget.Listen(this, group, canEquip => OkButton.Button.IsInteractable = canEquip));
        AnswerByButtons();
    }

    protected override void Show(GenericPopupOptions options, Navigator navigator)
    {
        OkDefaultButton.Object.IsActive = EquipButton.Object.IsActive = false;
        base.Show(options, navigator);
        var cost = ViewModel!.EquipCost.Value;
        if (cost.Quantity > 0 && cost.ItemData.ItemCollection.CollectionType != CollectionType.Currency)
            return;

        // If there is no price, the button must not show that of the last perk.
        EquipButton.Icon!.Shown = cost.ItemData is null ? null : ItemPictures.Find(cost.ItemData);
        EquipButton.Text!.Text = cost.Quantity == 0 ? ScriptLocalization.btn_unequip_cost : $"{cost.Quantity}";
    }
}

/// <summary>Builds the popup that asks before a hero equips an item.</summary>
internal static class EquipGadgetPopup
{
    private const float CellSize = 120;

    public static EquipGadgetPopupViewModelProvider AddTo(Widget popups)
    {
        var place = popups.AddLayer("equip");
        var box = Box.Open(place, Awning.Inventory);
        GenericPopup.AddLine(box, TextStyle.BoxTitle, ScriptTerms.btn_equip);
        var row = box.Content.Add(new Row { Gap = 16 });
        var holder = row.Add(new Row { Gap = 16 }, "holder");
        var from = AddCell(holder);
        holder.AddIcon(Icons.ChevronRight, 40, Palette.Soft);
        var gadget = AddCell(row);
        row.AddIcon(Icons.ChevronRight, 40, Palette.Honey);
        var to = AddCell(row);
        var description = GenericPopup.AddLine(box, TextStyle.Text with { Size = 20 });
        var buttons = GenericPopup.AddButtonRow(box);
        var cancel = GenericPopup.AddButton(buttons, "cancel", Paint.Slate);
        var ok = GenericPopup.AddButton(buttons, "ok", Paint.Honey);
        var view = box.Object.Add(new EquipGadgetPopupView
        {
            CanvasGroup = box.Object.Add(new WidgetGroup()),
            Description = description,
            SelectedGadget = gadget,
            EquippedToHeroView = from,
            TargetHeroView = to,
            OkDefaultButton = ok,
            EquipButton = AddPriced(buttons),
            CancelButton = cancel,
            RestoreToDefaultSelectable = true,
            AutoRecoverSelection = true,
        });
        return place.Object.Add(new EquipGadgetPopupViewModelProvider { PopUpRoute = box.AddRoute(place, view) });
    }

    private static InventoryItemView AddCell(Widget into)
    {
        var cell = into.AddItemView(CellSize, showQuantity: false);
        cell.SetButtonEnabled(false);
        return cell;
    }

    private static ButtonUi AddPriced(Row buttons)
    {
        var button = buttons.AddBlock(Paint.Honey, ButtonSize.Large);
        button.Width = 246;
        var line = button.Add(new Row { Gap = 10 });
        var icon = line.Add(new Picture { Width = 40, Height = 40 });
        return button.Object.Add(new ButtonUi { Button = button, Icon = icon, Text = line.AddLabel(TextStyle.Caption with { Size = 30 }, ScriptTerms.btn_equip) });
    }
}
