using Borvane.Client.Ui;

namespace Borvane.Client.Inventory;

/// <summary>Says of one item what it is.</summary>
public sealed class ItemInfoViewModel(IRoute popupRoute) : PopUpViewModel(popupRoute)
{
    public IObservable<bool> Show(InventoryItemViewModel itemViewModel, Navigator navigator) => ShowPopUp(
        new()
        {
            Header = ScriptTerms.title_information,
            Title = itemViewModel.ItemData!.NameLocalizationKey,
            Desc = itemViewModel.ItemData.DescriptionLocalizationKey,
            PopupActions = GenericPopupActions.Close,
            IsLocalized = true,
        },
        navigator);
}
