using Borvane.Client.Ui;
using Borvane.Client.Ui.Pictures;
using Borvane.Protocol.Assets;

namespace Borvane.Client.Crafting;

/// <summary>Shows the question, with the view for this kind of crafting.</summary>
public sealed class CraftingConfirmationPopupView : PopupView<CraftingConfirmationPopupViewModel>
{
    private IConfirmationView? activeView;

    /// <summary>The view for each kind of crafting, with the widget that holds it.</summary>
    public required IReadOnlyDictionary<CraftingType, (Widget Place, IConfirmationView View)> ConfirmationViews { get; init; }

    public required ButtonUi OkDefaultButton { get; init; }

    /// <summary>The ok button for a perk, which shows the price.</summary>
    public required ButtonUi UpgradeButton { get; init; }

    public override ButtonUi OkButton => ViewModel?.Options.CraftingType == CraftingType.Perk ? UpgradeButton : OkDefaultButton;

    protected override void Created()
    {
        base.Created();
        WhenActivated((popup, group) =>
        {
            popup.ShowLoading.Listen(this, group, isLoading => OkButton.Button.IsBusy = isLoading);
            group.Add(Disposable.Create(() => activeView?.CleanUp()));
        });
        WhenInteractable((popup, group) => popup.CanCraft.Listen(this, group, canCraft => OkButton.Button.IsInteractable = canCraft));
        AnswerByButtons();
    }

    protected override void Show(GenericPopupOptions options, Navigator navigator)
    {
        OkDefaultButton.Object.IsActive = UpgradeButton.Object.IsActive = false;
        var type = ViewModel!.Options.CraftingType;
        foreach (var (kind, shown) in ConfirmationViews)
            shown.Place.Object.IsActive = kind == type;

        if (!ConfirmationViews.TryGetValue(type, out var active))
            throw new InvalidOperationException($"Unimplemented crafting type {type}");

        activeView = active.View;
        activeView.Show(ViewModel);
        base.Show(options, navigator);
        if (activeView.UpgradeCost?.Value is not { ItemData: { ItemCollection.CollectionType: CollectionType.Currency } currency } cost)
            return;

        UpgradeButton.Icon!.Shown = ItemPictures.Find(currency);
        UpgradeButton.Text!.Text = cost.Quantity == 0 ? ScriptLocalization.btn_unequip_cost : $"{cost.Quantity}";
    }
}
