using Borvane.Client.Inventory;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Platform.Shop;

namespace Borvane.Client.Shop;

/// <summary>A group of items in the shop, in the order in which they are shown.</summary>
public sealed record ShopCategory(ShopGroup Group, IReadOnlyList<ShopItemEntryViewModel> Entries);

/// <summary>The shop within the game: what it has, and how the player buys it.</summary>
public sealed partial class InGameShopPanelViewModel : PanelViewModel
{
    private readonly Navigator navigator;
    private readonly GenericPopupViewModel genericPopupViewModel;
    private readonly ReactiveProperty<IReadOnlyList<ShopCategory>?> categories = new();
    private readonly IShopService shopService = ServiceLocator.Resolve<IShopService>();
    private readonly IItemRepository itemRepository = ServiceLocator.Resolve<IItemRepository>();
    private readonly IItemRarityClientRepository itemRarityClientRepository = ServiceLocator.Resolve<IItemRarityClientRepository>();

    public InGameShopPanelViewModel(Navigator navigator, GenericPopupViewModel genericPopupViewModel, ItemData hardCurrencyItemData)
        : base(navigator)
    {
        this.navigator = navigator;
        this.genericPopupViewModel = genericPopupViewModel;
        HardCurrencyItemData = hardCurrencyItemData;
        InGameShopPurchaseCommand.Subscribe(Buy);
        this.WhenActivated((CompositeDisposable group) =>
        {
            shopService.FetchShopItems().OrExplain().Listen(this, group, static _ => { });
            var clicks = new CompositeDisposable().AddTo(group);
            shopService.ShopItemsDetails.WhereNotNull().Listen(this, group, listing =>
            {
                clicks.Clear();
                categories.SetValueAndForceNotify(Arrange(listing, clicks));
            });
        });
    }

    /// <summary>The currency of all prices.</summary>
    public ItemData HardCurrencyItemData { get; }

    /// <summary>Null until the shop has answered.</summary>
    public IReadOnlyReactiveProperty<IReadOnlyList<ShopCategory>?> Categories => categories;

    private List<ShopCategory> Arrange(ShopItemsResponse listing, CompositeDisposable clicks)
    {
        var entries = listing.ShopItems.Select(item => CreateEntry(item, clicks)).WhereThere().ToLookup(entry => entry.ShopItem.GroupId);
        return
        [
            .. listing.ShopGroups
                .Where(group => entries.Contains(group.Key))
                .OrderBy(group => group.Value.Order)
                .Select(group => new ShopCategory(group.Value, [.. entries[group.Key].OrderBy(entry => entry.ShopItem.GroupOrder)])),
        ];
    }

    /// <summary>Null for an item that this version of the game doesn't know, or that isn't sold for this currency.</summary>
    private ShopItemEntryViewModel? CreateEntry(ShopItem item, CompositeDisposable clicks)
    {
        if (!itemRepository.TryGetValue(item.ItemId, out var data) || FindPrice(item) is not { } price)
            return null;

        var entry = new ShopItemEntryViewModel(item, price, InGameShopPurchaseCommand);
        entry.SetItem(data, 1, itemRarityClientRepository);
        entry.SetOnClicked(_ => Explain(entry)).AddTo(clicks);
        return entry;
    }

    private CurrencyOption? FindPrice(ShopItem item) =>
        item.CurrencyOptions.FirstOrDefault(option => option.CurrencyId is { } currency && AssetIdUtils.IsOfCurrencyItemData(currency, HardCurrencyItemData));

    private void Explain(ShopItemEntryViewModel entry)
    {
        if (entry is { ItemQuantityFormat: InventoryItemViewModel.QuantityFormat.XPrefix, ItemData: BlueprintData crate })
            ServiceLocator.Resolve<RewardsInfoViewModel>().Show(crate);
        else
            ServiceLocator.Resolve<ItemInfoViewModel>().Show(entry, navigator).Subscribe(this, static _ => { });
    }
}

/// <summary>Makes the shop's view model.</summary>
public sealed class InGameShopPanelViewModelProvider : ReactiveViewModelProvider<InGameShopPanelViewModel>
{
    private InGameShopPanelViewModel? viewModel;

    public required GenericPopupViewModelProvider GenericPopupViewModelProvider { get; init; }

    public required ItemData HardCurrencyItemData { get; init; }

    public override InGameShopPanelViewModel ViewModel => viewModel!;

    protected override void Created()
    {
        viewModel = new(Navigator.Of(Object), GenericPopupViewModelProvider.ViewModel, HardCurrencyItemData);
        ServiceLocator.Register(viewModel);
    }

    protected override void Destroyed() => ServiceLocator.Unregister(viewModel!);
}
