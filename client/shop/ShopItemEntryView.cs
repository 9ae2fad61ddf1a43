using Borvane.Client.Inventory;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;
using Borvane.Game.Core;

namespace Borvane.Client.Shop;

/// <summary>Shows an item for sale on its shelf, with the price below.</summary>
public sealed class ShopItemEntryView : Component
{
    private const float Size = 136;

    private static readonly Plate Note = new() { Color = Palette.Ink.WithOpacity(0.85f), Corner = 8 };

    private static readonly Color Gone = Color.Hex(0x8C8C8C);

    private readonly CompositeDisposable disposables = [];

    public required InventoryItemView InventoryItemView { get; init; }

    public required Widget Stock { get; init; }

    public required Label SupplyText { get; init; }

    public required Button PurchaseButton { get; init; }

    public required Picture CurrencyIcon { get; init; }

    public required Label PurchaseButtonText { get; init; }

    public static ShopItemEntryView AddTo(Widget into)
    {
        var place = into.Add(new Stack(), "good");
        var item = place.AddItemView(Size);
        item.Cell.Button.Anchor = At.Top;
        item.SetBackgroundDisabled(true);
        var stock = item.Cell.Button.Add(new Stack { Anchor = At.Top, Padding = new(6, 2), Skin = Note }, "stock");
        var button = place.AddBlock(Paint.Leaf, ButtonSize.Normal);
        button.Object.Add(new ButtonClickAnalytics { AnalyticsType = ButtonAnalyticsType.ShopPurchase, ButtonName = "buy" });
        button.Width = 132;
        button.Anchor = At.Top;
        button.Offset = new(0, -Size - 8);
        button.Padding = new(8, 8, 0, 3);
        var price = button.Add(new Row { Gap = 4 });
        var icon = price.Add(new Picture { Width = 36, Height = 36 });
        return place.Object.Add(new ShopItemEntryView
        {
            InventoryItemView = item,
            Stock = stock,
            SupplyText = stock.AddLabel(TextStyle.Text with { Size = 14 }),
            PurchaseButton = button,
            CurrencyIcon = icon,
            PurchaseButtonText = price.AddLabel(TextStyle.Caption),
        });
    }

    public void UpdateView(ShopItemEntryViewModel entry, ItemData currency)
    {
        disposables.Clear();
        InventoryItemView.UpdateView(entry);
        var cell = InventoryItemView.Cell;
        cell.IsGrey = entry.IsSoldOut;
        cell.Tint = entry.IsSoldOut ? Gone : Color.White;
        cell.AmountColor = RarityColors.Of(entry.Background).Letters;
        if (entry.IsSoldOut)
            cell.Amount = ScriptLocalization.ui_shop_out_of_stock;

        Stock.Object.IsActive = entry is { IsLimited: true, IsSoldOut: false };
        SupplyText.Text = $"{ScriptLocalization.ui_shop_stock} {entry.ShopItem.Supply} / {entry.ShopItem.MaxSupply}";
        CurrencyIcon.Shown = ItemPictures.Find(currency);
        PurchaseButtonText.Text = $"{entry.Price.Price}";
        ServiceLocator.Resolve<IInventoryRepository>().Inventory.Listen(this, disposables, _ =>
            PurchaseButtonText.Color = PriceText.ColorOf((uint)entry.Price.Price, currency.Id));
        PurchaseButton.Object.Get<ButtonClickAnalytics>()!.ItemId = entry.ShopItem.ShopItemId;
        entry.InGameShopPurchaseCommand.CanExecute.Listen(this, disposables, can =>
        {
            PurchaseButton.IsInteractable = can && !entry.IsSoldOut;
            PurchaseButton.IsBusy &= !can;
        });
        PurchaseButton.Clicked.Listen(this, disposables, _ =>
        {
            PurchaseButton.IsBusy = true;
            entry.Purchase();
        });
    }

    protected override void Destroyed() => disposables.Dispose();
}
