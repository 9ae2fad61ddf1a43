using Borvane.Client.Inventory;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;

namespace Borvane.Client.Crafting;

/// <summary>Tells the player that there is no longer as much of an item as was chosen.</summary>
public sealed class CraftingItemCountResetItemViewModel(IRoute popupRoute) : PopUpViewModel(popupRoute)
{
    private readonly ReactiveProperty<InventoryItemViewModel?> itemToReset = new();

    public IReadOnlyReactiveProperty<InventoryItemViewModel?> ItemToReset => itemToReset;

    public IObservable<bool> Show(InventoryItemViewModel item, Navigator navigator)
    {
        itemToReset.SetValueAndForceNotify(item);
        return ShowPopUp(
            new()
            {
                Header = ScriptTerms.ui_title_alert,
                Title = ScriptTerms.ui_crafting_item_reset_item_unavailable,
                Desc = ScriptTerms.ui_crafting_item_reset_reset_to_zero,
                OkButtonText = ScriptTerms.btn_ok,
                PopupActions = GenericPopupActions.Ok,
                IsLocalized = true,
            },
            navigator);
    }
}

/// <summary>Makes the alert's view model, for all crafting screens.</summary>
public sealed class CraftingItemCountResetItemViewModelProvider : PopupViewModelProvider<CraftingItemCountResetItemViewModel>
{
    protected override CraftingItemCountResetItemViewModel Make() => new(PopUpRoute);

    protected override void Created() => ServiceLocator.Register(ViewModel);

    protected override void Destroyed() => ServiceLocator.Unregister(ViewModel);
}

/// <summary>Shows which item is missing.</summary>
public sealed class CraftingItemCountResetItemView : PopupView<CraftingItemCountResetItemViewModel>
{
    private const string RESET_ITEM_NAME_PARAM = "RESET_ITEM_NAME";

    public required InventoryItemView ItemToResetView { get; init; }

    public static void AddTo(Widget layer)
    {
        var place = layer.AddLayer("count reset");
        var box = Box.Open(place, Awning.Inventory);
        var header = GenericPopup.AddLine(box, TextStyle.BoxTitle);
        var cell = box.Content.AddItemView(120);
        cell.SetButtonEnabled(false);
        var view = box.Object.Add(new CraftingItemCountResetItemView
        {
            CanvasGroup = box.Object.Add(new WidgetGroup()),
            HeaderText = header,
            ItemToResetView = cell,
            TitleText = GenericPopup.AddLine(box, TextStyle.Head),
            DescText = GenericPopup.AddLine(box, TextStyle.Text with { Size = 20 }),
            OkButton = GenericPopup.AddButton(GenericPopup.AddButtonRow(box), "ok", Paint.Honey),
            RestoreToDefaultSelectable = true,
            AutoRecoverSelection = true,
        });
        place.Object.Add(new CraftingItemCountResetItemViewModelProvider { PopUpRoute = box.AddRoute(place, view) });
    }

    protected override void Created()
    {
        base.Created();
        WhenActivated((popup, group) => popup.ItemToReset.WhereNotNull().Listen(this, group, cell =>
        {
            ItemToResetView.UpdateView(cell);
            ItemToResetView.SetLevelEnabled(true);
            DescText!.SetTerm(RESET_ITEM_NAME_PARAM, cell.ItemData!.NameLocalizationKey);
        }));
        AnswerByButtons();
    }
}
