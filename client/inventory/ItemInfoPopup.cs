using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;

namespace Borvane.Client.Inventory;

/// <summary>Shows information about an item.</summary>
public sealed class ItemInfoView : PopupView<ItemInfoViewModel>
{
    private const string INVENTORY_TAB_NAME_PARAM = "INVENTORY_TAB_NAME";

    public required Label SelectedItemLabel { get; init; }

    public required InventoryItemView SelectedItemView { get; init; }

    /// <summary>Says in which tab the player finds the item.</summary>
    public required Label InventoryTabInfo { get; init; }

    protected override void Created()
    {
        base.Created();
        WhenActivated((popup, group) =>
        {
            popup.Item.WhereNotNull().Listen(this, group, cell =>
            {
                SelectedItemView.UpdateView(cell);
                SelectedItemView.SetLevelEnabled(true);
            });
            popup.ItemRarityColor.Listen(this, group, color => TitleText!.Color = color);
            popup.ItemLabelLocalizationKey.Listen(this, group, term =>
            {
                SelectedItemLabel.Object.IsActive = term.Length > 0;
                SelectedItemLabel.Term = term;
            });
            popup.ItemInventoryTabLocalizationKey.Listen(this, group, term =>
            {
                InventoryTabInfo.Object.IsActive = term.Length > 0;
                InventoryTabInfo.SetTerm(INVENTORY_TAB_NAME_PARAM, term);
            });
        });
        AnswerByButtons();
    }

    /// <summary>Sets the colours of the words for rarities, which the texts about an item's source use.</summary>
    protected override void Started()
    {
        base.Started();
        foreach (var (rarity, look) in ServiceLocator.Resolve<IItemRarityClientRepository>())
            DescText!.Set($"RARITY_{$"{rarity}".ToUpperInvariant()}_COLOR", $"{look.TextColor}"[1..7]);
    }
}

/// <summary>Builds the popup that explains an item.</summary>
internal static class ItemInfoPopup
{
    public static ItemInfoViewModelProvider AddTo(Widget popups)
    {
        var place = popups.AddLayer("item information");
        var box = Box.Open(place, Awning.Inventory, canClose: true);
        var header = GenericPopup.AddLine(box, TextStyle.BoxTitle);
        var cell = box.Content.AddItemView(140);
        cell.SetButtonEnabled(false);
        var label = GenericPopup.AddLine(box, TextStyle.Note);
        var title = GenericPopup.AddLine(box, TextStyle.Head);
        var text = GenericPopup.AddLine(box, TextStyle.Text with { Size = 20 });
        var tab = GenericPopup.AddLine(box, TextStyle.Text with { Color = Palette.Soft }, ScriptTerms.ui_popup_ftue_info_footer);
        var view = box.Object.Add(new ItemInfoView
        {
            CanvasGroup = box.Object.Add(new WidgetGroup()),
            HeaderText = header,
            TitleText = title,
            DescText = text,
            SelectedItemView = cell,
            SelectedItemLabel = label,
            InventoryTabInfo = tab,
            CloseButton = box.Close!.Object.Add(new ButtonUi { Button = box.Close }),
            RestoreToDefaultSelectable = true,
            AutoRecoverSelection = true,
        });
        return place.Object.Add(new ItemInfoViewModelProvider { PopUpRoute = box.AddRoute(place, view) });
    }
}
