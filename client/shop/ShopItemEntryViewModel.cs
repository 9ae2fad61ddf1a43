using Borvane.Client.Inventory;
using Borvane.Game.Core;
using Borvane.Protocol.Platform.Shop;
using ShopItemSupplyType = Borvane.Protocol.Platform.ShopItems.ShopItemSupplyType;

namespace Borvane.Client.Shop;

/// <summary>An item for sale.</summary>
/// <param name="price">The price of one.</param>
public sealed class ShopItemEntryViewModel(ShopItem shopItem, CurrencyOption price, AsyncReactiveCommand<ShopItemPurchaseRequest> inGameShopPurchaseCommand)
    : InventoryItemViewModel
{
    public ShopItem ShopItem => shopItem;

    public CurrencyOption Price => price;

    public AsyncReactiveCommand<ShopItemPurchaseRequest> InGameShopPurchaseCommand => inGameShopPurchaseCommand;

    public bool IsLimited => shopItem.SupplyType == ShopItemSupplyType.Limited;

    public bool IsSoldOut => IsLimited && shopItem.Supply == 0;

    /// <summary>For a bundle the number of items in it is shown, for everything else the quantity.</summary>
    public void SetItem(ItemData itemData, uint quantity, IItemRarityClientRepository rarityRepository)
    {
        if (itemData.FetchQuantityOfFirstItemInDropTable(out var count))
            SetItem(null, itemData, QuantityFormat.None, (uint)count, targetQuantity: 0, percentage: 0, rarityRepository);
        else
            SetItem(null, itemData, QuantityFormat.XPrefix, quantity, targetQuantity: 0, percentage: 0, rarityRepository);
    }

    /// <summary>Asks the player to confirm, then buys one.</summary>
    public void Purchase() => inGameShopPurchaseCommand.Execute(new()
    {
        ShopSetId = shopItem.ShopSetId, ShopItemId = shopItem.ShopItemId, Quantity = 1, CurrencyId = AssetIdUtils.ToStringId(price.CurrencyId),
    });
}
