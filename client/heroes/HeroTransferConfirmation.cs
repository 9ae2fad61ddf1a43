using Borvane.Client.Inventory;
using Borvane.Client.Ui;
using Borvane.Game.Core;

namespace Borvane.Client.Heroes;

/// <summary>Asks before the player leaves the game to transfer a hero, and shows the equipment that goes along.</summary>
public sealed class HeroTransferConfirmationViewModel(IRoute popupRoute, Navigator navigator) : PopUpViewModel(popupRoute)
{
    private readonly ReactiveProperty<HeroRosterProfileViewModel?> heroViewModel = new(new HeroRosterProfileViewModel());
    private readonly ReactiveProperty<InventoryItemViewModel?> equippedGadget = new(new InventoryItemViewModel());

    public IReadOnlyReactiveProperty<HeroRosterProfileViewModel?> HeroViewModel => heroViewModel;

    public IReadOnlyReactiveProperty<InventoryItemViewModel?> EquippedGadget => equippedGadget;

    /// <summary>Null until a hero was shown.</summary>
    public IReadOnlyReactiveCollection<InventoryItem>? EquippedPerks { get; private set; }

    public IObservable<bool> Show(
        HeroRosterProfileViewModel? selectedHero,
        InventoryItemViewModel? selectedHeroEquippedGadget,
        IReadOnlyReactiveCollection<InventoryItem> selectedHeroEquippedPerks)
    {
        heroViewModel.Value = selectedHero;
        equippedGadget.Value = selectedHeroEquippedGadget;
        EquippedPerks = selectedHeroEquippedPerks;
        return ShowPopUp(
            new()
            {
                Header = ScriptTerms.ui_hero_info_open_nexaport_confirmation_header,
                Title = ScriptTerms.ui_hero_info_open_nexaport_confirmation_title,
                Desc = ScriptTerms.ui_hero_info_open_nexaport_confirmation_desc,
                PopupActions = GenericPopupActions.Ok | GenericPopupActions.Cancel,
                CancelButtonText = ScriptTerms.btn_cancel,
                IsLocalized = true,
            },
            navigator);
    }
}

/// <summary>Makes the view model of the question.</summary>
public sealed class HeroTransferConfirmationViewModelProvider : PopupViewModelProvider<HeroTransferConfirmationViewModel>
{
    protected override HeroTransferConfirmationViewModel Make() => new(PopUpRoute, Navigator.Of(Object));
}

/// <summary>Shows the question, with the hero and its equipment.</summary>
public sealed class HeroTransferConfirmationView : PopupView<HeroTransferConfirmationViewModel>
{
    public required Label HeroLabel { get; init; }

    public required HeroRosterProfileView HeroRosterProfileView { get; init; }

    public required Widget EmptyGadgetSlot { get; init; }

    public required InventoryItemView GadgetItemView { get; init; }

    public required Widget EmptyPerksSlot { get; init; }

    public required Widget PerksSlot { get; init; }

    public required Label EquippedPerksCount { get; init; }

    protected override void Created()
    {
        base.Created();
        AnswerByButtons();
        WhenActivated((popup, group) =>
        {
            popup.HeroViewModel.WhereNotNull().Listen(this, group, hero =>
            {
                HeroLabel.Term = hero.ItemData?.NameLocalizationKey;
                HeroRosterProfileView.UpdateView(hero);
            });
            popup.EquippedGadget.Listen(this, group, gadget =>
            {
                EmptyGadgetSlot.Object.IsActive = gadget is null;
                GadgetItemView.Object.IsActive = gadget is not null;
                if (gadget is not null)
                    GadgetItemView.UpdateView(gadget);
            });
            popup.EquippedPerks?.Counts.Listen(this, group, UpdatePerksSlot);
        });
    }

    private void UpdatePerksSlot(int count)
    {
        EmptyPerksSlot.Object.IsActive = count < 1;
        PerksSlot.Object.IsActive = count > 0;
        EquippedPerksCount.Text = $"x{count}";
    }
}
