using Borvane.Client.Heroes;
using Borvane.Client.Progression;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using Borvane.Protocol.PlayerData;

namespace Borvane.Client.Inventory;

/// <summary>
/// The equipment of each hero, and what the player can do with the gadget or perk that is selected in the inventory. The actions
/// themselves are in the other part of this class.
/// </summary>
public sealed partial class InventoryLoadOutModel(
    IFtueService ftueService,
    IReadOnlyReactiveProperty<IEquipGadgetPopupViewModel?> equipGadgetPopupViewModel,
    IReadOnlyReactiveProperty<IShellCraftingViewModel?> shellCraftingViewModel,
    IReadOnlyReactiveProperty<IBlueprintCraftingViewModel?> blueprintCraftingViewModel,
    IReadOnlyReactiveProperty<IBlueprintCraftingViewModel?> perksCraftingViewModel,
    GenericPopupViewModel genericPopupViewModel)
{
    private readonly IPlayerSessionModel session = ServiceLocator.Resolve<IPlayerSessionModel>();
    private readonly PlayerLoadOutSelectionModel selection = ServiceLocator.Resolve<PlayerLoadOutSelectionModel>();
    private readonly ObjectPool<HeroRosterProfileViewModel> heroCells = ServiceLocator.Resolve<ObjectPool<HeroRosterProfileViewModel>>();
    private readonly ReactiveProperty<string> selectedHeroAssetId = new("");
    private readonly ReactiveProperty<IReadOnlyDictionary<string, string>?> gadgetEquippedCharacterLookup = new();
    private readonly ReactiveProperty<IReadOnlyDictionary<string, IReadOnlyList<string>>?> perkEquippedCharacterLookup = new();
    private readonly ReactiveProperty<HeroRosterProfileViewModel?> selectedEquipmentEquippedToHeroViewModel = new();
    private readonly ReactiveProperty<HeroRosterProfileViewModel?> targetHeroViewModel = new();
    private readonly ReactiveProperty<ActOnEquipmentAction> equipmentAction = new();
    private readonly ReactiveProperty<ItemQuantity> perkEquipCost = new();
    private readonly ReactiveProperty<ItemQuantity> perkUpgradeCost = new();
    private ItemQuantity perkUnequipCost;
    private InventoryViewModel inventoryViewModel = null!;
    private IItemRarityClientRepository rarities = null!;

    /// <summary>What acting on the selected gadget or perk does.</summary>
    public enum ActOnEquipmentAction
    {
        None = 0,
        Equip = 1,
        Unequip = 2,
        Upgrade = 3,
    }

    /// <summary>The owned hero whose equipment is changed.</summary>
    public IReadOnlyReactiveProperty<string> SelectedHeroAssetId => selectedHeroAssetId;

    /// <summary>The hero that wears each gadget, by the gadget's id.</summary>
    public IReadOnlyReactiveProperty<IReadOnlyDictionary<string, string>?> GadgetEquippedCharacterLookup => gadgetEquippedCharacterLookup;

    /// <summary>The perks of each hero, without duplicates.</summary>
    public IReadOnlyReactiveProperty<IReadOnlyDictionary<string, IReadOnlyList<string>>?> PerkEquippedCharacterLookup => perkEquippedCharacterLookup;

    /// <summary>The hero that wears the selected gadget or perk now.</summary>
    public IReadOnlyReactiveProperty<HeroRosterProfileViewModel?> SelectedEquipmentEquippedToHeroViewModel => selectedEquipmentEquippedToHeroViewModel;

    public IReadOnlyReactiveProperty<ActOnEquipmentAction> EquipmentAction => equipmentAction;

    /// <summary>The price of equipping the selected perk; without an item if it is free.</summary>
    public IReadOnlyReactiveProperty<ItemQuantity> PerkEquipCost => perkEquipCost;

    /// <summary>The price of upgrading the selected perk. Doesn't change if the player lacks the recipe for that.</summary>
    public IReadOnlyReactiveProperty<ItemQuantity> PerkUpgradeCost => perkUpgradeCost;

    /// <summary>Follows the inventory while it is shown, until the group is disposed.</summary>
    public void Initialize(InventoryViewModel inventoryViewModel, CompositeDisposable disposables)
    {
        this.inventoryViewModel = inventoryViewModel;
        rarities = ServiceLocator.Resolve<IItemRarityClientRepository>();
        ServiceLocator.Resolve<ErrorMessageBroker>().RegisterHandler<ApiException>(ErrorMessageHelper.HandleApiError).AddTo(disposables);

        var worn = session.GetAllCharactersEquipment();
        LookUpGadgets(worn);
        LookUpPerks(worn);
        session.GadgetEquippedCommand.Merge(session.GadgetUnequippedCommand).Listen(this, disposables, LookUpGadgets);
        session.PerksEquippedCommand.Merge(session.PerksUnequippedCommand).Listen(this, disposables, LookUpPerks);
        Follow(InventoryTab.Gadgets, gadgetEquippedCharacterLookup, FindGadgetHost, disposables);
        Follow(InventoryTab.Perks, perkEquippedCharacterLookup, static item => item.HostId, disposables);
        InitializeEquipGadgetFtue(disposables);
        disposables.Add(Disposable.Create(() =>
        {
            Release(targetHeroViewModel);
            Release(selectedEquipmentEquippedToHeroViewModel);
        }));
    }

    /// <summary>Sets the hero whose equipment is changed. Without an id, it is the hero of the next match.</summary>
    public void SetSelectedHeroAssetId(string? heroAssetId = null) =>
        selectedHeroAssetId.Value = string.IsNullOrEmpty(heroAssetId) ? selection.SelectedHeroAssetId.Value ?? "" : heroAssetId;

    private void LookUpGadgets(AllCharactersEquipment? all)
    {
        var lookup = new Dictionary<string, string>();
        foreach (var (hero, worn) in all?.Entries ?? [])
        {
            if (worn.Gadgets.Count > 0)
                lookup[worn.Gadgets[0]] = hero;
        }

        gadgetEquippedCharacterLookup.Value = lookup;
    }

    private void LookUpPerks(AllCharactersEquipment? all) =>
        perkEquippedCharacterLookup.Value =
            all?.Entries.ToDictionary(each => each.Key, each => (IReadOnlyList<string>)[.. each.Value.Perks.Distinct()]) ?? [];

    /// <summary>
    /// Finds the hero that wears a gadget. This is the selected hero if it wears one of this kind, as it can't wear two.
    /// </summary>
    private string? FindGadgetHost(InventoryItem item) =>
        session.GetCharacterEquipment(selectedHeroAssetId.Value)?.Gadgets.Contains(item.InventoryItemId!.Id) == true
            ? selectedHeroAssetId.Value
            : item.HostId;

    /// <summary>Updates what can be done with the selected item of a tab, whenever something about it changes.</summary>
    private void Follow<T>(InventoryTab tab, IObservable<T> lookup, Func<InventoryItem, string?> findHost, CompositeDisposable disposables) =>
        inventoryViewModel.SelectedInventoryItem
            .CombineLatest(selectedHeroAssetId, lookup, static (cell, hero, _) => (cell?.Item, Hero: hero))
            .Where(_ => inventoryViewModel.CurrentTab.Value == tab)
            .Listen(this, disposables, latest =>
            {
                var item = latest.Hero.Length > 0 ? latest.Item : null;
                var host = item is null ? null : findHost(item);

                // An unequipped item is used before another hero has to give one away.
                if (host != latest.Hero && item is not null && Bag.UnequippedInventoryItemMap.ContainsKey(item.InventoryItemId!))
                    host = null;

                ShowHero(host, selectedEquipmentEquippedToHeroViewModel);
                equipmentAction.Value = item is null ? ActOnEquipmentAction.None
                    : host == latest.Hero ? ActOnEquipmentAction.Unequip
                    : ActOnEquipmentAction.Equip;
                if (item is InventoryItemAbility { AbilityItemData: { ItemCollection.CollectionType: CollectionType.Perk } perk })
                    ReadCosts(perk);
            });

    private void ReadCosts(AbilityItemData perk)
    {
        perkEquipCost.Value = perk.EquipCost.FirstOrDefault();
        perkUnequipCost = perk.UnequipCost.FirstOrDefault();
        if (ServiceLocator.Resolve<IPerkRepository>().TryGetUpgradeRecipe(perk, out var upgrade)
            && Bag.FindByItemId(upgrade.Id) is InventoryItemBluePrint { BlueprintData: { } owned }
            && owned.TryGetCurrency(out var cost))
        {
            perkUpgradeCost.Value = cost;
        }
    }

    /// <summary>Shows an owned hero in a cell, or none.</summary>
    private void ShowHero(string? heroAssetId, ReactiveProperty<HeroRosterProfileViewModel?> shown)
    {
        var hero = string.IsNullOrEmpty(heroAssetId) ? null
            : inventoryViewModel.InventoryItems.Value.FirstOrDefault(cell => cell.Item?.InventoryItemId?.Id == heroAssetId)?.Item;
        if (hero?.ItemData is null)
        {
            Release(shown);
            return;
        }

        var cell = shown.Value ?? heroCells.Get();
        cell.SetItem(hero, hero.ItemData, InventoryItemViewModel.QuantityFormat.None, (uint)hero.Quantity, 0, 0, rarities);
        shown.SetValueAndForceNotify(cell);
    }

    private void Release(ReactiveProperty<HeroRosterProfileViewModel?> shown)
    {
        if (shown.Value is not { } cell)
            return;

        shown.Value = null;
        heroCells.Release(cell);
    }
}
