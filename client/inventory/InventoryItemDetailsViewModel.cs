using Borvane.Client.Heroes;
using Borvane.Client.Match.Texts;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using static Borvane.Client.Inventory.InventoryLoadOutModel;
using Stat = Borvane.Game.Combat.GadgetProjectileAbilityStatsConfig.Stat;

namespace Borvane.Client.Inventory;

/// <summary>The details of the selected item, and what the player can do with it.</summary>
public sealed class InventoryItemDetailsViewModel
{
    private readonly IItemRepository itemRepository = ServiceLocator.Resolve<IItemRepository>();
    private readonly IAbilityRepository abilityRepository = ServiceLocator.Resolve<IAbilityRepository>();
    private readonly IAbilityUiRepository abilityUiRepository = ServiceLocator.Resolve<IAbilityUiRepository>();
    private readonly ReactiveProperty<ItemRarityClient?> itemRarityClient = new();
    private readonly ReactiveProperty<ItemDetailsType> detailsType = new();
    private readonly ReactiveProperty<string> descriptionLocalizationKey = new("");
    private readonly ReactiveProperty<IReadOnlyList<ItemStat>> itemStats = new([]);
    private readonly ReactiveProperty<ItemStatus> status = new();
    private readonly ReactiveProperty<bool> hasInfo = new();
    private readonly ReactiveProperty<bool> canActOnItem = new();
    private readonly ReactiveProperty<bool> hasItemActionInfo = new();
    private readonly ReactiveProperty<bool> hasItemAction2Info = new();
    private readonly CompositeDisposable detailsDisposables = [];
    private InventoryViewModel inventory = null!;
    private IItemRarityClientRepository rarities = null!;

    public InventoryItemDetailsViewModel()
    {
        var isActing = new ReactiveProperty<bool>();
        ItemActionCommand = new(canActOnItem, isActing);
        ItemActionCommand2 = new(canActOnItem, isActing);
        ItemActionCommand.Subscribe(Act);
        ItemActionCommand2.Subscribe(Upgrade);
        ItemActionInfoCommand = new(hasItemActionInfo);
        ItemAction2InfoCommand = new(hasItemAction2Info);
    }

    public enum ItemDetailsType
    {
        Description = 0,
        Stats = 1,
    }

    public enum ItemStatus
    {
        Normal = 0,
        InUse = 1,
        InsufficientCraftingMaterials = 2,
    }

    /// <summary>A value of a gadget, as points on a scale.</summary>
    public readonly record struct ItemStat(string LocalizationKey, int Points);

    public IReadOnlyReactiveProperty<InventoryItemViewModel?> SelectedItemViewModel => inventory.SelectedInventoryItem;

    public IReadOnlyReactiveProperty<InventoryTab> CurrentTab => inventory.CurrentTab;

    public IReadOnlyReactiveProperty<HeroRosterProfileViewModel?> SelectedEquipmentEquippedToHeroViewModel =>
        inventory.InventoryLoadOutModel.SelectedEquipmentEquippedToHeroViewModel;

    public IReadOnlyReactiveProperty<ActOnEquipmentAction> GadgetAction => inventory.InventoryLoadOutModel.EquipmentAction;

    public IReadOnlyReactiveProperty<ItemQuantity> PerkEquipCost => inventory.InventoryLoadOutModel.PerkEquipCost;

    public IReadOnlyReactiveProperty<ItemQuantity> PerkUpgradeCost => inventory.InventoryLoadOutModel.PerkUpgradeCost;

    public IReadOnlyReactiveProperty<ItemRarityClient?> ItemRarityClient => itemRarityClient;

    public IReadOnlyReactiveProperty<ItemDetailsType> DetailsType => detailsType;

    public IReadOnlyReactiveProperty<string> DescriptionLocalizationKey => descriptionLocalizationKey;

    public IReadOnlyReactiveProperty<IReadOnlyList<ItemStat>> ItemStats => itemStats;

    /// <summary>The fewest points that a value can have.</summary>
    public int MinPoints => abilityRepository.GadgetProjectileAbilityStatsConfig.MinPoints;

    public IReadOnlyReactiveProperty<ItemStatus> Status => status;

    /// <summary>Whether there is more information about the item.</summary>
    public IReadOnlyReactiveProperty<bool> HasInfo => hasInfo;

    public BlueprintRequirementsViewModel SelectedItemBlueprintRequirementsViewModel { get; } = new();

    /// <summary>Equips, unequips, crafts or opens the selected item.</summary>
    public AsyncReactiveCommand ItemActionCommand { get; }

    /// <summary>Upgrades the selected perk.</summary>
    public AsyncReactiveCommand ItemActionCommand2 { get; }

    public ReactiveCommand ItemInfoCommand { get; } = new();

    /// <summary>Explains crafting.</summary>
    public ReactiveCommand ItemActionInfoCommand { get; }

    /// <summary>Explains how to upgrade perks.</summary>
    public ReactiveCommand ItemAction2InfoCommand { get; }

    /// <summary>Follows the selected item while the inventory is shown, until the group is disposed.</summary>
    public void Initialize(
        InventoryViewModel inventoryViewModel,
        IItemRarityClientRepository itemRarityClientRepository,
        FtuePopupViewModel ftuePopupViewModel,
        CompositeDisposable disposables)
    {
        detailsDisposables.Clear();
        inventory = inventoryViewModel;
        rarities = itemRarityClientRepository;
        inventory.SelectedInventoryItem.CombineLatest(inventory.IsInteractable, static (item, isInteractable) => item is not null && isInteractable)
            .Listen(this, disposables, canAct => canActOnItem.Value = canAct);
        inventory.SelectedInventoryItem.Listen(this, disposables, Select);
        SelectedItemBlueprintRequirementsViewModel.Activate(disposables);
        ItemInfoCommand.Listen(this, disposables, _ => inventory.ShowInfoPopUp.Execute(inventory.SelectedInventoryItem.Value!.ItemData!));
        inventory.CurrentTab.Listen(this, disposables, tab =>
        {
            hasItemActionInfo.Value = tab == InventoryTab.Crafting;
            hasItemAction2Info.Value = tab == InventoryTab.Perks;
        });
        ItemActionInfoCommand.SelectMany(_ => ftuePopupViewModel.Show(MetaState.Crafting)).Listen(this, disposables, static _ => { });
        ItemAction2InfoCommand.SelectMany(_ => ftuePopupViewModel.Show(MetaState.PerksUpgrading)).Listen(this, disposables, static _ => { });
        disposables.Add(Disposable.Create(() =>
        {
            detailsDisposables.Clear();
            SelectedItemBlueprintRequirementsViewModel.BlueprintItemData.Value = null;
            SelectedItemBlueprintRequirementsViewModel.Dispose();
        }));
    }

    private void Select(InventoryItemViewModel? cell)
    {
        detailsDisposables.Clear();
        status.Value = ItemStatus.Normal;
        if (cell?.ItemData is not { } item)
        {
            hasInfo.Value = false;
            detailsType.Value = ItemDetailsType.Description;
            descriptionLocalizationKey.Value = ScriptTerms.ui_inventory_no_selected_item;
            return;
        }

        itemRarityClient.Value = rarities.GetValueOrDefault(item.Rarity);
        detailsType.Value = TryReadStats(item) ? ItemDetailsType.Stats : ItemDetailsType.Description;
        descriptionLocalizationKey.Value = item.DescriptionLocalizationKey;
        hasInfo.Value = item.ItemCollection.CollectionType is CollectionType.SupplyCrate or CollectionType.OffChainSupplyCrate;
        FollowStatus(item);
    }

    private void FollowStatus(ItemData item)
    {
        switch (inventory.CurrentTab.Value)
        {
            case InventoryTab.Gadgets or InventoryTab.Perks:
                SelectedEquipmentEquippedToHeroViewModel.Listen(
                    this, detailsDisposables, hero => status.Value = hero is null ? ItemStatus.Normal : ItemStatus.InUse);
                break;
            case InventoryTab.Crafting when item is BlueprintData blueprint && item.Id != itemRepository.ShellBlueprintId.Id:
                SelectedItemBlueprintRequirementsViewModel.BlueprintItemData.Value = blueprint;
                SelectedItemBlueprintRequirementsViewModel.InventoryItemViewModels.Listen(this, detailsDisposables, materials =>
                    status.Value = materials?.All(material => material.Quantity >= material.TargetQuantity) == true
                        ? ItemStatus.Normal
                        : ItemStatus.InsufficientCraftingMaterials);
                break;
        }
    }

    private bool TryReadStats(ItemData item)
    {
        if (item is not AbilityItemData ability
            || !abilityRepository.TryGetValue(ability.AbilityId.Id, out var found)
            || found is not GadgetProjectileAbilityScriptableObject gadget)
        {
            return false;
        }

        var projectile = gadget.ProjectileData;
        itemStats.Value =
        [
            Convert(Stat.Damage, projectile.ProjectileEffect.GameplayEffect.CustomModifier.Multiplier),
            Convert(Stat.MaxThrowRange, gadget.MaxCastDistance),
            Convert(Stat.Aoe, projectile.AreaOfEffectRadius),
            Convert(Stat.DetonationTime, projectile.DetonationTime),
        ];
        return true;
    }

    private ItemStat Convert(Stat stat, float value)
    {
        abilityRepository.GadgetProjectileAbilityStatsConfig.TryConvertToPoints(stat, value, out var points);
        return new(abilityUiRepository.GetStatLocalizationKey(stat), points);
    }

    private IObservable<Unit> Act() => (inventory.CurrentTab.Value, inventory.SelectedInventoryItem.Value?.Item) switch
    {
        (InventoryTab.Gadgets, _) => inventory.InventoryLoadOutModel.ActOnGadget(),
        (InventoryTab.Perks, _) => inventory.InventoryLoadOutModel.ActOnPerk(),
        (InventoryTab.Crafting, InventoryItemBluePrint blueprint) => blueprint.ItemData!.Id == itemRepository.ShellBlueprintId.Id
            ? inventory.InventoryLoadOutModel.CraftShell(blueprint)
            : inventory.InventoryLoadOutModel.CraftBlueprint(blueprint),
        (InventoryTab.Crates, InventoryItemBluePrint crate) => CrateOpening.Open(crate, inventory.InventoryItems.Value),
        _ => Observable.Return(Unit.Default),
    };

    private IObservable<Unit> Upgrade() =>
        inventory.CurrentTab.Value == InventoryTab.Perks
        && inventory.SelectedInventoryItem.Value?.Item?.ItemData is AbilityItemData perk
        && ServiceLocator.Resolve<IPerkRepository>().TryGetUpgradeRecipe(perk, out var recipe)
        && ServiceLocator.Resolve<IInventoryRepository>().FindByItemId(recipe.Id) is InventoryItemBluePrint owned
            ? inventory.InventoryLoadOutModel.UpgradePerk(owned)
            : Observable.Return(Unit.Default);
}
