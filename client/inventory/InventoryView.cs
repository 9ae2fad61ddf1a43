using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;

namespace Borvane.Client.Inventory;

/// <summary>Shows the inventory; its grid and the details have views of their own.</summary>
public sealed class InventoryView : PanelView<InventoryViewModel>
{
    public required ToggleGroup TabsToggleGroup { get; init; }

    public required IReadOnlyDictionary<InventoryTab, TabUi> Tab { get; init; }

    public required InventoryGridAdapter Items { get; init; }

    public required InventoryItemDetailsView ItemDetailsView { get; init; }

    public required Button OpenInventoryUrlButton { get; init; }

    public required Button AboutButton { get; init; }

    public required Widget LoadingIndicator { get; init; }

    public required Label InventoryEmptyMessageText { get; init; }

    public required Button GoToMarqvaleCollectionButton { get; init; }

    public required PlatformToggleableObject GoToMarqvaleCollectionPlatformToggleable { get; init; }

    public required Button GoToShopButton { get; init; }

    public required PlatformToggleableObject GoToShopPlatformToggleable { get; init; }

    public required Button SortingButton { get; init; }

    public required Label SortButtonText { get; init; }

    /// <summary>The arrow for the direction of the order.</summary>
    public required Label SortingOrder { get; init; }

    public required CurrencyContainerView CurrencyContainerView { get; init; }

    protected override SceneObject DefaultSelectable => World.Selection.Selected ?? DefaultControl.Object;

    /// <summary>The last selected cell may show another item by now, which would then be selected too.</summary>
    protected override SceneObject? InitialSelectable => Items.IsAwaited ? DefaultSelectable : base.InitialSelectable;

    protected override void Created()
    {
        base.Created();
        TabsToggleGroup.MayAllBeOff = true;
        WhenInteractable((inventory, group) =>
        {
            inventory.IsInteractable.Value = true;

            // Selects a tab or an item instead of the back button, even while the items are still loading. After a popup, the
            // selected item may have changed.
            var isLeaving = World.Selection.Selected == DefaultControl.Object;
            if (isLeaving)
                World.Selection.Select(Tab[inventory.CurrentTab.Value].Toggle.Object);

            if (isLeaving || Items.IsAwaited)
                Items.SelectShown();

            group.Add(Disposable.Create(() => inventory.IsInteractable.Value = false));
        });
        WhenActivated((inventory, group) =>
        {
            Tab[inventory.CurrentTab.Value].Toggle.IsOn = true;
            TabsToggleGroup.MayAllBeOff = false;
            BindTabs(inventory, group);
            BindOrder(inventory, group);
            BindTexts(inventory, group);
            ItemDetailsView.Initialize(inventory.ItemDetailsViewModel, group);

            // A click on an item selects its first action, because keys on the way there would select other items.
            inventory.SelectedInventoryItem.Select(static cell => cell is null ? Observable.Never<Unit>() : cell.ClickCommand).Switch()
                .Listen(this, group, _ => ItemDetailsView.SelectAction());
            CurrencyContainerView.Initialize(inventory.UpdatedInventory, group);
            inventory.IsLoading.Listen(this, group, isLoading => LoadingIndicator.Object.IsActive = isLoading);
            inventory.OpenInventoryUrl.BindTo(OpenInventoryUrlButton).AddTo(group);
            inventory.AboutInventory.BindTo(AboutButton).AddTo(group);
            inventory.GoToMarqvaleUrl.BindTo(GoToMarqvaleCollectionButton).AddTo(group);
            inventory.OpenShopUrl.BindTo(GoToShopButton).AddTo(group);
        });
    }

    private void BindTabs(InventoryViewModel inventory, CompositeDisposable group)
    {
        ServiceLocator.TryResolve<InventoryRedDotNotificationViewModel>(out var dots);
        foreach (var (tab, view) in Tab)
        {
            view.IsOn.WhereTrue().Listen(this, group, _ => inventory.SelectTabCommand.Execute(tab));
            if (dots is not null)
                view.InitializeRedDotNotificationView(dots.InventoryTabRedDotNotificationViewModels[tab]);
        }

        inventory.DisabledTabs.Listen(this, group, disabled =>
        {
            foreach (var (tab, view) in Tab)
                view.Object.IsActive = !disabled.HasFlag((InventoryTabFlag)(1 << (int)tab));
        });
    }

    private void BindOrder(InventoryViewModel inventory, CompositeDisposable group)
    {
        inventory.SortingType.Listen(this, group, order => SortingOrder.Text = order.IsAscending() ? Icons.ArrowDropUp : Icons.ArrowDropDown);
        SortingButton.Clicked.Listen(this, group, _ => inventory.SortCommand.Execute(inventory.SortingType.Value switch
        {
            SortingType.RarityAscending => SortingType.RarityDescending,
            SortingType.LevelAscending => SortingType.LevelDescending,
            SortingType.LevelDescending => SortingType.LevelAscending,
            _ => SortingType.RarityAscending,
        }));
    }

    private void BindTexts(InventoryViewModel inventory, CompositeDisposable group)
    {
        inventory.TabItems.CombineLatest(inventory.IsLoading, static (items, isLoading) => items.Count == 0 && !isLoading)
            .Listen(this, group, isEmpty => InventoryEmptyMessageText.Object.IsActive = isEmpty);
        inventory.CurrentTab
            .CombineLatest(
                GoToMarqvaleCollectionPlatformToggleable.IsActive, GoToShopPlatformToggleable.IsActive, static (tab, market, shop) => (tab, market, shop))
            .Listen(this, group, latest =>
            {
                var isPerks = latest.tab == InventoryTab.Perks;
                GoToShopButton.Object.IsActive = isPerks && latest.shop;
                GoToMarqvaleCollectionButton.Object.IsActive = !isPerks && latest.market;
                SortButtonText.Term = isPerks ? ScriptTerms.ui_inventory_items_filter_level : ScriptTerms.ui_inventory_items_filter_rarity;
                InventoryEmptyMessageText.Term = latest.tab switch
                {
                    InventoryTab.Gadgets => ScriptTerms.ui_inventory_empty_message_gadgets,
                    InventoryTab.Crafting => ScriptTerms.ui_inventory_empty_message_crafting,
                    InventoryTab.Parts => ScriptTerms.ui_inventory_empty_message_parts,
                    InventoryTab.Crates => ScriptTerms.ui_inventory_empty_message_crates,
                    _ => ScriptTerms.ui_inventory_empty_message_perks,
                };
            });
    }
}
