using Borvane.Client.Ui;

namespace Borvane.Client.Inventory;

/// <summary>Explains an item: what it is, where it comes from, and in which tab the player finds it.</summary>
public sealed class ItemInfoViewModel(IRoute popupRoute) : PopUpViewModel(popupRoute)
{
    private static readonly (InventoryTab Tab, string Term)[] INVENTORY_TAB_LOCALIZATION_KEYS =
    [
        (InventoryTab.Crafting, ScriptTerms.ui_inventory_tab_crafting),
        (InventoryTab.Parts, ScriptTerms.ui_inventory_tab_parts),
        (InventoryTab.Gadgets, ScriptTerms.ui_inventory_tab_gadgets),
        (InventoryTab.Crates, ScriptTerms.ui_inventory_tab_crates),
        (InventoryTab.Perks, ScriptTerms.ui_inventory_tab_perks),
    ];

    private readonly IItemClientRepository itemClientRepository = ServiceLocator.Resolve<IItemClientRepository>();
    private readonly ReactiveProperty<InventoryItemViewModel?> item = new();
    private readonly ReactiveProperty<Color> itemRarityColor = new(Color.White);
    private readonly ReactiveProperty<string> itemLabelLocalizationKey = new("");
    private readonly ReactiveProperty<string> itemInventoryTabLocalizationKey = new("");

    public IItemRarityClientRepository ItemRarityClientRepository { get; } = ServiceLocator.Resolve<IItemRarityClientRepository>();

    public IReadOnlyReactiveProperty<InventoryItemViewModel?> Item => item;

    public IReadOnlyReactiveProperty<Color> ItemRarityColor => itemRarityColor;

    /// <summary>Empty for none, like the next one.</summary>
    public IReadOnlyReactiveProperty<string> ItemLabelLocalizationKey => itemLabelLocalizationKey;

    public IReadOnlyReactiveProperty<string> ItemInventoryTabLocalizationKey => itemInventoryTabLocalizationKey;

    /// <param name="itemLabelLocalization">The term of an additional text, if there is one.</param>
    public IObservable<bool> Show(InventoryItemViewModel itemViewModel, Navigator navigator, string? itemLabelLocalization = null)
    {
        var data = itemViewModel.ItemData!;
        item.SetValueAndForceNotify(itemViewModel);
        if (ItemRarityClientRepository.TryGetValue(data.Rarity, out var rarity))
            itemRarityColor.Value = rarity.TextColor;

        itemLabelLocalizationKey.Value = itemLabelLocalization ?? "";
        itemInventoryTabLocalizationKey.Value =
            Array.Find(INVENTORY_TAB_LOCALIZATION_KEYS, tab => InventoryViewModel.ShouldShowForTab(tab.Tab, data)).Term ?? "";
        return ShowPopUp(
            new()
            {
                Header = ScriptTerms.title_information,
                Title = data.NameLocalizationKey,
                Desc = itemClientRepository.TryGetValue(data.ItemId, out var source) ? source.ItemSourceLocalizationKey : data.DescriptionLocalizationKey,
                PopupActions = GenericPopupActions.Close,
                IsLocalized = true,
            },
            navigator);
    }
}

/// <summary>Makes the view model of the popup that explains an item, for all screens.</summary>
public sealed class ItemInfoViewModelProvider : PopupViewModelProvider<ItemInfoViewModel>
{
    protected override ItemInfoViewModel Make() => new(PopUpRoute);

    protected override void Created() => ServiceLocator.Register(ViewModel);

    protected override void Destroyed() => ServiceLocator.Unregister(ViewModel);
}
