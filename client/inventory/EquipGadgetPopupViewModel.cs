using Borvane.Client.Heroes;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;

namespace Borvane.Client.Inventory;

/// <inheritdoc cref="IEquipGadgetPopupViewModel"/>
public sealed class EquipGadgetPopupViewModel : PopUpViewModel, IEquipGadgetPopupViewModel
{
    private readonly Navigator navigator;
    private readonly InventoryItemViewModel cell = new();
    private readonly ReactiveProperty<string> descriptionTerm = new("");
    private readonly ReactiveProperty<ItemQuantity> equipCost = new();
    private readonly ReactiveProperty<InventoryItemViewModel?> gadgetInventoryItemViewModel = new();
    private readonly ReactiveProperty<HeroRosterProfileViewModel?> equippedToHeroViewModel = new();
    private readonly ReactiveProperty<HeroRosterProfileViewModel?> targetHeroViewModel = new();
    private readonly ReactiveProperty<bool> canEquipGadget = new();
    private string descriptionLocalizationKey = "";

    public EquipGadgetPopupViewModel(Navigator navigator, IRoute popupRoute)
        : base(popupRoute)
    {
        this.navigator = navigator;
        this.WhenActivated((CompositeDisposable group) =>
        {
            ServiceLocator.Resolve<IInventoryService>().Inventory.Listen(this, group, items =>
                canEquipGadget.Value = cell.Item is { } item && items.Contains(item));
            canEquipGadget.Listen(this, group, canEquip =>
                descriptionTerm.Value = canEquip ? descriptionLocalizationKey : ScriptTerms.ui_inventory_load_out_missing_gadget_error);
        });
    }

    /// <summary>The question, or a message that the player no longer has the item.</summary>
    public IReadOnlyReactiveProperty<string> DescriptionTerm => descriptionTerm;

    /// <summary>The price of equipping a perk.</summary>
    public IReadOnlyReactiveProperty<ItemQuantity> EquipCost => equipCost;

    public IReadOnlyReactiveProperty<InventoryItemViewModel?> GadgetInventoryItemViewModel => gadgetInventoryItemViewModel;

    /// <summary>The hero that wears the item now.</summary>
    public IReadOnlyReactiveProperty<HeroRosterProfileViewModel?> EquippedToHeroViewModel => equippedToHeroViewModel;

    /// <summary>The hero that is to get the item.</summary>
    public IReadOnlyReactiveProperty<HeroRosterProfileViewModel?> TargetHeroViewModel => targetHeroViewModel;

    public IReadOnlyReactiveProperty<bool> CanEquipGadget => canEquipGadget;

    public IObservable<bool> Show(
        InventoryItem gadgetItem, HeroRosterProfileViewModel? equippedToCharacter, HeroRosterProfileViewModel? targetCharacter, string descLocalizationKey)
    {
        var rarities = ServiceLocator.Resolve<IItemRarityClientRepository>();
        cell.SetItem(gadgetItem, gadgetItem.ItemData!, InventoryItemViewModel.QuantityFormat.None, 1, 1, 0, rarities);
        gadgetInventoryItemViewModel.SetValueAndForceNotify(cell);
        equippedToHeroViewModel.Value = equippedToCharacter;
        targetHeroViewModel.SetValueAndForceNotify(targetCharacter);
        descriptionLocalizationKey = descLocalizationKey;
        return ShowPopUp(
            new() { PopupActions = GenericPopupActions.Ok | GenericPopupActions.Cancel, CancelButtonText = ScriptTerms.btn_cancel, IsLocalized = true },
            navigator);
    }

    public IObservable<bool> ShowPerkPopup(
        InventoryItem gadgetItem,
        HeroRosterProfileViewModel? equippedToCharacter,
        HeroRosterProfileViewModel? targetCharacter,
        string descLocalizationKey,
        ItemQuantity cost)
    {
        equipCost.Value = cost;
        return Show(gadgetItem, equippedToCharacter, targetCharacter, descLocalizationKey);
    }
}

/// <summary>Makes the view model of the popup that asks before a hero equips an item.</summary>
public sealed class EquipGadgetPopupViewModelProvider : PopupViewModelProvider<EquipGadgetPopupViewModel>
{
    private readonly ReactiveProperty<IEquipGadgetPopupViewModel?> rxViewModel = new();

    /// <summary>Null before this component is created.</summary>
    public IReadOnlyReactiveProperty<IEquipGadgetPopupViewModel?> RxViewModel => rxViewModel;

    protected override EquipGadgetPopupViewModel Make() => new(Navigator.Of(Object), PopUpRoute);

    protected override void Created() => rxViewModel.Value = ViewModel;
}
