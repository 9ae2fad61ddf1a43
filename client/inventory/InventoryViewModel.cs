using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;

namespace Borvane.Client.Inventory;

/// <summary>The popups that open over the inventory.</summary>
public sealed record InventoryPopups(
    GenericPopupViewModel Generic,
    FtuePopupViewModel Hints,
    IReadOnlyReactiveProperty<IEquipGadgetPopupViewModel?> EquipGadget,
    IReadOnlyReactiveProperty<IShellCraftingViewModel?> ShellCrafting,
    IReadOnlyReactiveProperty<IBlueprintCraftingViewModel?> BlueprintCrafting,
    IReadOnlyReactiveProperty<IBlueprintCraftingViewModel?> PerksCrafting);

/// <summary>The player's items, in tabs.</summary>
public sealed partial class InventoryViewModel : PanelViewModel, IInventoryViewModel, IInventoryGridAdapterModel
{
    private const InventoryTab DEFAULT_INVENTORY_TAB = InventoryTab.Crafting;

    private readonly IRoute inventoryRoute;
    private readonly InventoryPopups popups;
    private readonly OpenUrl nexaportInventoryUrl;
    private readonly OpenUrl nexaportShopUrl;
    private readonly IFtueService ftueService = ServiceLocator.Resolve<IFtueService>();
    private readonly ReactiveProperty<IReadOnlyList<InventoryItemViewModel>> inventoryItems = new([]);
    private readonly ReactiveProperty<IReadOnlyList<InventoryItemViewModel>> tabItems = new([]);
    private readonly KeptPlace keptPlace = new();
    private InventoryTab? initialInventoryTab;

    public InventoryViewModel(Navigator navigator, IRoute inventoryRoute, InventoryPopups popups, OpenUrl nexaportInventoryUrl, OpenUrl nexaportShopUrl)
        : base(navigator)
    {
        Navigator = navigator;
        this.inventoryRoute = inventoryRoute;
        this.popups = popups;
        this.nexaportInventoryUrl = nexaportInventoryUrl;
        this.nexaportShopUrl = nexaportShopUrl;
        InventoryLoadOutModel = new(ftueService, popups.EquipGadget, popups.ShellCrafting, popups.BlueprintCrafting, popups.PerksCrafting, popups.Generic);
        this.WhenActivated((CompositeDisposable group) =>
        {
            CurrentTab.Value = initialInventoryTab ?? DEFAULT_INVENTORY_TAB;
            SortingType.Value = Inventory.SortingType.RarityDescending;
            IsLoading.Value = true;
            FollowItems(group);
            FollowTab(group);
            Load(group);
            InventoryLoadOutModel.Initialize(this, group);
            ItemDetailsViewModel.Initialize(this, ServiceLocator.Resolve<IItemRarityClientRepository>(), popups.Hints, group);
            FollowCommands(group);
            InitializeFtue(group);
        });
    }

    public Navigator Navigator { get; }

    public InventoryLoadOutModel InventoryLoadOutModel { get; }

    public InventoryItemDetailsViewModel ItemDetailsViewModel { get; } = new();

    /// <summary>A cell for each owned item, while the inventory is shown.</summary>
    public IReadOnlyReactiveProperty<IReadOnlyList<InventoryItemViewModel>> InventoryItems => inventoryItems;

    /// <summary>The cells of the current tab, sorted. Empty while the items are being fetched.</summary>
    public IReadOnlyReactiveProperty<IReadOnlyList<InventoryItemViewModel>> TabItems => tabItems;

    public ReactiveProperty<InventoryTab> CurrentTab { get; } = new(DEFAULT_INVENTORY_TAB);

    public ReactiveProperty<InventoryTabFlag> DisabledTabs { get; } = new();

    public ReactiveProperty<SortingType> SortingType { get; } = new(Inventory.SortingType.RarityDescending);

    public ReactiveProperty<InventoryItemViewModel?> SelectedInventoryItem { get; } = new();

    IReadOnlyReactiveProperty<InventoryItemViewModel?> IInventoryGridAdapterModel.SelectedInventoryItem => SelectedInventoryItem;

    public ReactiveCommand<InventoryTab> SelectTabCommand { get; } = new();

    public ReactiveCommand<SortingType> SortCommand { get; } = new();

    public ReactiveCommand AboutInventory { get; } = new();

    public ReactiveCommand GoToMarqvaleUrl { get; } = new();

    public ReactiveCommand OpenShopUrl { get; } = new();

    public ReactiveCommand OpenInventoryUrl { get; } = new();

    /// <summary>Shows what a crate may contain.</summary>
    public ReactiveCommand<ItemData> ShowInfoPopUp { get; } = new();

    public ReactiveProperty<bool> IsLoading { get; } = new();

    /// <summary>Whether the player can use the screen. The view sets it.</summary>
    public ReactiveProperty<bool> IsInteractable { get; } = new();

    public IReadOnlyReactiveProperty<bool> IsActivated => Activator.IsActivated;

    public IReadOnlyReactiveProperty<IReadOnlyList<InventoryItem>> UpdatedInventory { get; } = ServiceLocator.Resolve<IInventoryRepository>().Inventory;

    public void ShowDefaultTab()
    {
        InventoryLoadOutModel.SetSelectedHeroAssetId();
        ShowTab(DEFAULT_INVENTORY_TAB, default);
    }

    public void ShowTab(InventoryTab tab, InventoryTabFlag tabsToDisable)
    {
        initialInventoryTab = tab;
        keptPlace.Forget();
        DisabledTabs.Value = tabsToDisable;
        Navigator.NavigateTo(inventoryRoute);
    }

    /// <summary>Selects an item. The choice is remembered at once, as the items may be listed again in the same moment.</summary>
    public void OnSelected(InventoryItemViewModel cell)
    {
        SelectedInventoryItem.Value = cell;
        keptPlace.Keep(CurrentTab.Value, tabItems.Value, cell);
    }

    /// <summary>
    /// Cells return to their pool only when the inventory closes, as other code may still use those of an earlier list.
    /// </summary>
    private void FollowItems(CompositeDisposable group)
    {
        var rarities = ServiceLocator.Resolve<IItemRarityClientRepository>();
        var pool = ServiceLocator.Resolve<ObjectPool<InventoryItemViewModel>>();
        var lent = new List<(InventoryItemViewModel Cell, IDisposable Selection)>();
        ServiceLocator.Resolve<IInventoryService>().Inventory.Listen(this, group, items =>
        {
            var cells = new List<InventoryItemViewModel>(items.Count);
            foreach (var item in items)
            {
                // A newer backend may know items that this program doesn't.
                if (item.ItemData is not { } data)
                    continue;

                var cell = pool.Get();
                cell.SetItem(item, data, InventoryItemViewModel.QuantityFormat.XPrefix, (uint)item.Quantity, 0, 0, rarities);
                cells.Add(cell);
                lent.Add((cell, cell.SetOnSelected(OnSelected)));
            }

            inventoryItems.Value = cells;
        });
        group.Add(Disposable.Create(() =>
        {
            SelectedInventoryItem.Value = null;
            tabItems.Value = [];
            inventoryItems.Value = [];
            foreach (var (cell, selection) in lent)
            {
                selection.Dispose();
                pool.Release(cell);
            }
        }));
    }

    private void FollowTab(CompositeDisposable group)
    {
        SelectTabCommand.Listen(this, group, tab => CurrentTab.Value = tab);
        SortCommand.Listen(this, group, order =>
        {
            keptPlace.Forget();
            SortingType.Value = order;
        });
        CurrentTab.Listen(this, group, tab =>
        {
            initialInventoryTab = tab;
            SortingType.Value = (tab == InventoryTab.Perks, SortingType.Value.IsAscending()) switch
            {
                (true, true) => Inventory.SortingType.LevelAscending,
                (true, false) => Inventory.SortingType.LevelDescending,
                (false, true) => Inventory.SortingType.RarityAscending,
                (false, false) => Inventory.SortingType.RarityDescending,
            };
        });
        inventoryItems.CombineLatest(IsLoading, CurrentTab, SortingType, Arrange).Listen(this, group, items =>
        {
            tabItems.Value = items;
            var isForOneHero = DisabledTabs.Value != default;
            SelectedInventoryItem.Value = keptPlace.Find(CurrentTab.Value, items, isForOneHero ? InventoryLoadOutModel.SelectedHeroAssetId.Value : null);
        });

        // A frame later, because an item that a hero equips is in the inventory neither as unequipped nor as equipped for a moment.
        SelectedInventoryItem.WhereNotNull().DelayFrames().Listen(this, group, _ =>
        {
            if (SelectedInventoryItem.Value is { } selected)
                keptPlace.Keep(CurrentTab.Value, tabItems.Value, selected);
        });
    }

    private static IReadOnlyList<InventoryItemViewModel> Arrange(
        IReadOnlyList<InventoryItemViewModel> items, bool isLoading, InventoryTab tab, SortingType order)
    {
        if (isLoading)
            return [];

        var arranged = new List<InventoryItemViewModel>();
        foreach (var cell in items)
        {
            if (ShouldShowForTab(tab, cell.ItemData))
                arranged.Add(cell);
        }

        Sort(arranged, order);
        return arranged;
    }

    private void Load(CompositeDisposable group) => ServiceLocator.Resolve<IInventoryService>().FetchInventory()
        .OrExplain()
        .Listen(this, group, _ => IsLoading.Value = false);

    private void FollowCommands(CompositeDisposable group)
    {
        OpenInventoryUrl.Listen(this, group, _ => nexaportInventoryUrl.Open());
        OpenShopUrl.Listen(this, group, _ => nexaportShopUrl.Open());
        GoToMarqvaleUrl.Listen(this, group, _ => OpenUrl.OpenMarqvaleUrl(CurrentTab.Value switch
        {
            InventoryTab.Crafting => MarqvaleEndpointSuffixType.Blueprint,
            InventoryTab.Parts => MarqvaleEndpointSuffixType.Parts,
            InventoryTab.Crates => MarqvaleEndpointSuffixType.SupplyCrate,
            _ => MarqvaleEndpointSuffixType.Gadget,
        }));
        ShowInfoPopUp.Listen(this, group, item =>
        {
            if (item is BlueprintData crate)
                ServiceLocator.Resolve<RewardsInfoViewModel>().Show(crate);
        });
        AboutInventory.SelectMany(_ => popups.Generic.ShowPopUp(
            new()
            {
                Header = ScriptTerms.about_tradable_title,
                Desc = ScriptTerms.about_tradable_description,
                PopupActions = GenericPopupActions.Close | GenericPopupActions.Ok,
                OkButtonType = GenericPopupOkButtonType.ImportExport,
                OkButtonText = ScriptTerms.btn_open,
                IsLocalized = true,
            },
            Navigator)).WhereTrue().Listen(this, group, _ => nexaportInventoryUrl.Open());
    }
}
