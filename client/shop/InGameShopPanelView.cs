using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Game.Core;

namespace Borvane.Client.Shop;

/// <summary>Shows the shop, stall by stall.</summary>
public sealed class InGameShopPanelView : PanelView<InGameShopPanelViewModel>
{
    private readonly List<ShopCategoryEntryView> categories = [];
    private SceneComponentPool<ShopCategoryEntryView>? pool;

    public required Widget ShopCategoryContainer { get; init; }

    public required Scroll ShopCategoryScroll { get; init; }

    public required CurrencyContainerView CurrencyContainerView { get; init; }

    public required Widget LoadingIndicator { get; init; }

    protected override SceneObject DefaultSelectable =>
        categories.Select(category => category.FirstPurchaseButton).FirstOrDefault(button => button is not null)?.Object ?? base.DefaultSelectable;

    protected override void Created()
    {
        base.Created();
        WhenActivated((shop, group) =>
        {
            CurrencyContainerView.Initialize(ServiceLocator.Resolve<IInventoryRepository>().Inventory, group);
            shop.Categories.Listen(this, group, listing =>
            {
                LoadingIndicator.Object.IsActive = listing is null;
                if (listing is not null)
                    Show(listing, shop.HardCurrencyItemData);
            });
        });
    }

    private void Show(IReadOnlyList<ShopCategory> listing, ItemData currency)
    {
        pool ??= new(_ => ShopCategoryEntryView.AddTo(ShopCategoryContainer), ShopCategoryContainer.Object);
        var wasEmpty = categories.Count == 0;
        pool.Fit(categories, listing.Count);
        for (var i = 0; i < listing.Count; i++)
            categories[i].UpdateView(listing[i], i, currency);

        if (!wasEmpty)
            return;

        // The shop was opened before its items were known, so only the back button could be selected.
        ShopCategoryScroll.Fraction = 0;
        if (IsInteractable && World.Selection.Selected == DefaultControl.Object)
            SetSelectedObject(DefaultSelectable);
    }
}
