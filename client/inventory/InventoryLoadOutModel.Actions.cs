using Borvane.Client.Heroes;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using Borvane.Protocol.Platform.Inventory;

namespace Borvane.Client.Inventory;

/// <content>
/// Each action runs on subscription. It completes when the player has declined, or when it has ended and the player has read why
/// it failed, if it did.
/// </content>
public sealed partial class InventoryLoadOutModel
{
    private static IObservable<Unit> Done => Observable.Return(Unit.Default);

    private static IInventoryRepository Bag => ServiceLocator.Resolve<IInventoryRepository>();

    private static IInventoryService Inventory => ServiceLocator.Resolve<IInventoryService>();

    /// <summary>Equips the selected gadget or takes it off, as <see cref="EquipmentAction"/> says.</summary>
    public IObservable<Unit> ActOnGadget() => Act(
        EquipGadget, UnequipGadget, ScriptTerms.ui_inventory_load_out_equip_on_hero, ScriptTerms.ui_inventory_load_out_equip_from_another_hero);

    /// <inheritdoc cref="ActOnGadget"/>
    public IObservable<Unit> ActOnPerk() => Act(
        EquipPerk, UnequipPerk, ScriptTerms.ui_inventory_perk_equip_on_hero, ScriptTerms.ui_inventory_perk_equip_from_another_hero);

    /// <param name="item">The gadget.</param>
    /// <param name="descriptionLocalizationKey">The term of the question that the player is asked.</param>
    public IObservable<Unit> EquipGadget(InventoryItem item, string descriptionLocalizationKey) => Observable.Defer(() =>
    {
        var (holder, holderId, target) = FindHeroes();
        return WhenThere(equipGadgetPopupViewModel)
            .SelectMany(popup => popup.Show(item, holder, targetHeroViewModel.Value, descriptionLocalizationKey))
            .WhereTrue()
            .SelectMany(_ => Settle(Inventory.EquipItems([item], holderId, target, "", 1), session.UpdateCharacterEquippedGadget, isEquipping: true));
    });

    public IObservable<Unit> UnequipGadget(InventoryItem item) => Observable.Defer(() =>
        Settle(Inventory.UnEquipItems([item], selectedHeroAssetId.Value, "", 1), session.UpdateCharacterEquippedGadget, isEquipping: false));

    /// <inheritdoc cref="EquipGadget"/>
    public IObservable<Unit> EquipPerk(InventoryItem item, string descriptionLocalizationKey) => Observable.Defer(() =>
    {
        if (session.IsPerksSlotsFilled(selectedHeroAssetId.Value, inventoryViewModel))
            return Ask(ScriptTerms.ui_inventory_perk_max_equipped, GenericPopupActions.Close).AsUnit();

        if (!HasRequiredEquipCost(out var currency, out var missing))
            return inventoryViewModel.ShowInsufficientCurrencyPopup(currency, missing);

        var cost = perkEquipCost.Value;
        var (holder, holderId, target) = FindHeroes();
        return WhenThere(equipGadgetPopupViewModel)
            .SelectMany(popup => popup.ShowPerkPopup(item, holder, targetHeroViewModel.Value, descriptionLocalizationKey, cost))
            .WhereTrue()
            .SelectMany(_ => Settle(
                Inventory.EquipItems([item], holderId, target, CurrencyOf(cost), 1), session.UpdateCharacterEquippedPerks, isEquipping: true));
    });

    public IObservable<Unit> UnequipPerk(InventoryItem item) => Observable.Defer(() =>
    {
        var hero = selectedHeroAssetId.Value;
        var cost = perkUnequipCost;
        return Ask(ScriptTerms.ui_inventory_perk_unequip_warning, GenericPopupActions.Ok | GenericPopupActions.Cancel)
            .WhereTrue()
            .SelectMany(_ => Settle(Inventory.UnEquipItems([item], hero, CurrencyOf(cost), 1), session.UpdateCharacterEquippedPerks, isEquipping: false));
    });

    public IObservable<Unit> CraftShell(InventoryItem blueprint) => WhenThere(shellCraftingViewModel).SelectMany(popup => popup.Show(blueprint)).AsUnit();

    public IObservable<Unit> CraftBlueprint(InventoryItem blueprint) =>
        WhenThere(blueprintCraftingViewModel).SelectMany(popup => popup.Show(blueprint)).AsUnit();

    /// <param name="blueprint">The recipe for the next level of the perk.</param>
    public IObservable<Unit> UpgradePerk(InventoryItem blueprint) => WhenThere(perksCraftingViewModel).SelectMany(popup => popup.Show(blueprint)).AsUnit();

    /// <summary>
    /// Whether the player can afford to equip the selected perk. If not, also returns the missing currency and its amount.
    /// </summary>
    public bool HasRequiredEquipCost(out ItemData? currency, out int quantity)
    {
        currency = null;
        quantity = 0;
        var cost = perkEquipCost.Value;
        return cost.Quantity == 0 || Bag.HasSufficientQuantity(cost.ItemData.Id, (int)cost.Quantity, out currency, out quantity);
    }

    private static IObservable<T> WhenThere<T>(IObservable<T?> popup)
        where T : class => popup.WhereNotNull().Take(1);

    private static string CurrencyOf(in ItemQuantity cost) => cost.ItemData?.Id ?? "";

    private IObservable<Unit> Act(
        Func<InventoryItem, string, IObservable<Unit>> equip, Func<InventoryItem, IObservable<Unit>> unequip, string onHero, string fromAnotherHero) =>
        Observable.Defer(() => (inventoryViewModel.SelectedInventoryItem.Value?.Item, equipmentAction.Value) switch
        {
            ({ } item, ActOnEquipmentAction.Equip) => equip(item, selectedEquipmentEquippedToHeroViewModel.Value is null ? onHero : fromAnotherHero),
            ({ } item, ActOnEquipmentAction.Unequip) => unequip(item),
            _ => Done,
        });

    /// <summary>
    /// Finds the hero that wears the selected item, and the one that is to wear it. Returns their ids too, as the inventory may
    /// change during the question and reuse the cells for other heroes.
    /// </summary>
    private (HeroRosterProfileViewModel? Holder, string HolderId, string Target) FindHeroes()
    {
        var holder = selectedEquipmentEquippedToHeroViewModel.Value;
        var target = selectedHeroAssetId.Value;
        ShowHero(target, targetHeroViewModel);
        return (holder, holder?.Item?.InventoryItemId?.Id ?? "", target);
    }

    private IObservable<bool> Ask(string term, GenericPopupActions answers) => genericPopupViewModel.ShowPopUp(
        new()
        {
            Header = ScriptTerms.ui_title_alert,
            Desc = term,
            CancelButtonText = ScriptTerms.btn_cancel,
            PopupActions = answers,
            IsLocalized = true,
        },
        inventoryViewModel.Navigator);

    /// <summary>Applies the backend's reply, or shows why it refused.</summary>
    private IObservable<Unit> Settle(IObservable<EquipmentStateChangeResponse> request, Action<string, bool> update, bool isEquipping) => request.Settle(
        reply => reply.Status == EquipmentStatus.Success ? null : inventoryViewModel.ShowEquipmentErrorPopup(reply.Status),
        reply =>
        {
            foreach (var change in reply.AllPlayerEquipmentStatus.PlayerEquipmentStatus)
                update(change.HostAssetId, isEquipping);

            // The player may be in the lobby by now and start a match, which needs the new equipment.
            StarterLoadOut.Renew();
            return Done;
        });

    /// <summary>
    /// Offers the best gadget to players whose heroes have never had one, when they first open the gadgets' tab.
    /// </summary>
    private void InitializeEquipGadgetFtue(CompositeDisposable disposables)
    {
        if (ftueService.IsStateSet(MetaState.ShowEquipGrenadePrompt))
            return;

        if (HasGadgets())
        {
            ftueService.AddState(MetaState.ShowEquipGrenadePrompt);
            return;
        }

        ftueService.MetaState.CombineLatest(Bag.Inventory, inventoryViewModel.CurrentTab, static (_, items, tab) => (items, tab))
            .Where(latest => latest.tab == InventoryTab.Gadgets && !ftueService.IsStateSet(MetaState.ShowEquipGrenadePrompt) && !HasGadgets())
            .Select(latest => latest.items.OfType<InventoryItemAbility>()
                .Where(item => item.ItemData?.ItemCollection.CollectionType == CollectionType.Gadget)
                .MaxBy(item => item.ItemData!.Rarity))
            .WhereNotNull()
            .Take(1)
            .SelectMany(gadget =>
            {
                ftueService.AddState(MetaState.ShowEquipGrenadePrompt);
                return EquipGadget(gadget, ScriptTerms.ui_inventory_load_out_ftue_equip_prompt);
            })
            .Listen(this, disposables, static _ => { });
    }

    private bool HasGadgets() => session.GetAllCharactersEquipment()?.Entries.Values.Any(hero => hero.Gadgets.Count > 0) == true;
}
