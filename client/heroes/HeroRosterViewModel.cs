using Borvane.Client.Inventory;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;

namespace Borvane.Client.Heroes;

/// <summary>The heroes that the player owns. The one for the next match comes first.</summary>
public sealed class HeroRosterViewModel : PanelViewModel, IInventoryGridAdapterModel
{
    private readonly Navigator navigator;
    private readonly IRoute heroInfoRoute;
    private readonly ReactiveProperty<bool> isLoading = new();
    private readonly ReactiveProperty<IReadOnlyList<InventoryItemViewModel>> tabItems = new([]);
    private readonly ReactiveProperty<InventoryItemViewModel?> selectedInventoryItem = new();
    private readonly ReactiveProperty<SortingType> sortingType = new(SortingType.RarityDescending);

    public HeroRosterViewModel(Navigator navigator, IRoute heroInfoRoute)
        : base(navigator)
    {
        this.navigator = navigator;
        this.heroInfoRoute = heroInfoRoute;
        this.WhenActivated((CompositeDisposable group) =>
        {
            OpenShopUrl.Listen(this, group, static _ => OpenUrl.OpenNexaportUrl("/shop"));
            GoToMarqvaleUrl.Listen(this, group, static _ => OpenUrl.OpenMarqvaleUrl(MarqvaleEndpointSuffixType.Hero));

            var inventory = ServiceLocator.Resolve<IInventoryService>();
            isLoading.Value = true;
            inventory.FetchInventory().OrExplain().Finally(() => isLoading.Value = false).Listen(this, group, static _ => { });

            var cells = new CompositeDisposable().AddTo(group);
            inventory.Inventory.CombineLatest(isLoading, sortingType, static (items, isLoading, sorting) => (Items: isLoading ? [] : items, sorting))
                .Listen(this, group, latest =>
                {
                    cells.Clear();
                    tabItems.Value = Show(latest.Items, latest.sorting, cells);
                });
            tabItems.DelayFrames().Listen(this, group, items => OnSelected(items.FirstOrDefault()));
        });
    }

    /// <summary>Whether the inventory is being fetched.</summary>
    public IReadOnlyReactiveProperty<bool> IsLoading => isLoading;

    public IReadOnlyReactiveProperty<IReadOnlyList<InventoryItemViewModel>> TabItems => tabItems;

    public IReadOnlyReactiveProperty<InventoryItemViewModel?> SelectedInventoryItem => selectedInventoryItem;

    public IReadOnlyReactiveProperty<bool> IsActivated => Activator.IsActivated;

    public ReactiveCommand OpenShopUrl { get; } = new();

    public ReactiveCommand GoToMarqvaleUrl { get; } = new();

    public static void Sort(PlayerLoadOutSelectionModel selectionModel, List<InventoryItemViewModel> list, SortingType sortType)
    {
        var way = sortType switch
        {
            SortingType.RarityAscending => 1,
            SortingType.RarityDescending => -1,
            _ => throw new ArgumentOutOfRangeException(nameof(sortType), sortType, "Heroes can only be sorted by rarity."),
        };
        list.Sort((first, second) =>
        {
            var order = CompareHeroSelected(selectionModel, first, second);
            if (order == 0)
                order = way * first.ItemData!.Rarity.CompareTo(second.ItemData!.Rarity);

            return order == 0 ? string.CompareOrdinal(first.ItemData!.Id, second.ItemData!.Id) : order;
        });
    }

    /// <summary>The hero for the next match comes before any other.</summary>
    public static int CompareHeroSelected(PlayerLoadOutSelectionModel selectionModel, InventoryItemViewModel first, InventoryItemViewModel second)
    {
        var selected = selectionModel.SelectedHeroAssetId.Value;
        return string.IsNullOrEmpty(selected) || first == second ? 0
            : first.Item?.InventoryItemId?.Id == selected ? -1
            : second.Item?.InventoryItemId?.Id == selected ? 1
            : 0;
    }

    public void OnSelected(InventoryItemViewModel? cell) => selectedInventoryItem.Value = cell;

    public void OnClicked(InventoryItemViewModel cell)
    {
        if (cell is not HeroRosterProfileViewModel { ItemData: CharacterItemData } hero)
        {
            World.Current.Log.Error("Wrong item type loaded in hero roster, skipping item select");
            return;
        }

        ServiceLocator.Resolve<HeroRosterInfoModel>().SetSelectedHeroData(hero);
        navigator.NavigateTo(heroInfoRoute);
    }

    /// <param name="cells">Returns the cells to their pool when it is cleared.</param>
    private List<InventoryItemViewModel> Show(IReadOnlyList<InventoryItem> items, SortingType sorting, CompositeDisposable cells)
    {
        var pool = ServiceLocator.Resolve<ObjectPool<HeroRosterProfileViewModel>>();
        var rarities = ServiceLocator.Resolve<IItemRarityClientRepository>();
        var list = new List<InventoryItemViewModel>();
        foreach (var item in items)
        {
            if (item.ItemData is not CharacterItemData data)
                continue;

            pool.Get(out var cell).AddTo(cells);
            cell.SetItem(item, data, InventoryItemViewModel.QuantityFormat.XPrefix, (uint)item.Quantity, 0, 0, rarities);
            cell.SetOnSelected(OnSelected).AddTo(cells);
            cell.SetOnClicked(OnClicked).AddTo(cells);
            list.Add(cell);
        }

        Sort(ServiceLocator.Resolve<PlayerLoadOutSelectionModel>(), list, sorting);
        return list;
    }
}

/// <summary>Makes the roster's view model.</summary>
public sealed class HeroRosterViewModelProvider : ReactiveViewModelProvider<HeroRosterViewModel>
{
    public required Route HeroInfoRoute { get; init; }

    public override HeroRosterViewModel ViewModel => field ??= new(Navigator.Of(Object), HeroInfoRoute);
}
