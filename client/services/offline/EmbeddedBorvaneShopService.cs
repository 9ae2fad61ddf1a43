using Borvane.Client.Ui;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using Borvane.Protocol.Platform.Shop;
using Borvane.Protocol.Platform.ShopItems;
using CurrencyOption = Borvane.Protocol.Platform.Shop.CurrencyOption;
using ShopItem = Borvane.Protocol.Platform.Shop.ShopItem;
using ShopItemsResponse = Borvane.Protocol.Platform.Shop.ShopItemsResponse;

namespace Borvane.Client.Services.Offline;

/// <summary>A shop without a backend, with a fixed list of items, some of them in limited supply.</summary>
public sealed class EmbeddedBorvaneShopService : IBorvaneShopService
{
    private readonly ShopItemsResponse shopItemsResponse = EmbeddedShopUtility.GenerateEmbeddedShopItem();
    private readonly ReactiveProperty<ShopItemsResponse?> shopItemsDetails = new();

    public IReadOnlyReactiveProperty<ShopItemsResponse?> ShopItemsDetails => shopItemsDetails;

    public IObservable<Unit> FetchShopItems() => Observable.Return(Unit.Default).Do(_ => shopItemsDetails.Value = shopItemsResponse);

    public IObservable<ShopItemPurchaseResponse> PurchaseShopItems(ShopItemPurchaseRequest request) => Observable.Defer(() => Observable.Return(Decide(request)));

    private ShopItemPurchaseResponse Decide(ShopItemPurchaseRequest request)
    {
        static ShopItemPurchaseResponse Refuse(ShopItemPurchaseStatus status) => new() { Status = status };

        if (request.Quantity == 0)
            return Refuse(ShopItemPurchaseStatus.ShopItemPurchaseUnknownError);

        if (request.CurrencyId.Length == 0)
            return Refuse(ShopItemPurchaseStatus.ShopItemPurchaseInvalidCurrency);

        var offer = shopItemsDetails.Value?.ShopItems.FirstOrDefault(item => item.ShopItemId == request.ShopItemId && item.ShopSetId == request.ShopSetId);
        if (offer is null || !ServiceLocator.Resolve<IItemRepository>().TryGetValue(offer.ItemId, out var goods))
            return Refuse(ShopItemPurchaseStatus.ShopItemPurchaseInvalidItemId);

        if (offer.SupplyType != ShopItemSupplyType.Unlimited && offer.Supply < request.Quantity)
            return Refuse(ShopItemPurchaseStatus.ShopItemPurchaseInsufficientSupply);

        var option = offer.CurrencyOptions.FirstOrDefault(each => AssetIdUtils.ToStringId(each.CurrencyId) == request.CurrencyId);
        if (option is null)
            return Refuse(ShopItemPurchaseStatus.ShopItemPurchaseInvalidCurrency);

        var purse = ServiceLocator.Resolve<IInventoryRepository>().FindByAssetId(option.CurrencyId);
        if (purse is null || (double)option.Price * request.Quantity > purse.Quantity)
            return Refuse(ShopItemPurchaseStatus.ShopItemPurchaseInsufficientCurrency);

        if (offer.SupplyType != ShopItemSupplyType.Unlimited)
            offer.Supply -= request.Quantity;

        return new() { PurchasedItems = { goods.GenerateEmbeddedAsset(request.Quantity) } };
    }
}

/// <summary>The items that the shop sells without a backend.</summary>
public static class EmbeddedShopUtility
{
    private const string Set = "Embedded";

    private static readonly AssetId Coin = new() { CollectionAddress = "currency", TokenId = 233 };

    public static ShopItemsResponse GenerateEmbeddedShopItem()
    {
        var shop = new ShopItemsResponse();
        for (var size = 1u; size <= 6; size++)
            shop.ShopItems.Add(Offer($"id_item_currency_bundle_soft_{size}", size * 60, "softCurrencyBundle", size - 1));

        AddCrates(shop, "heroSupplyCrates", ("hero_perk_uncommon", 300), ("hero_perk_rare", 400), ("hero_perk_legendary", 0));
        AddCrates(shop, "perkSupplyCrates", ("perk_uncommon", 300), ("perk_rare", 400), ("perk_epic", 500));
        shop.ShopGroups["softCurrencyBundle"] = new() { Name = ScriptLocalization.ui_shop_tab_soft_currency_bundles, Order = 1 };
        shop.ShopGroups["craftingSupplyCrates"] = new() { Name = ScriptLocalization.ui_shop_tab_crafting_supply_crates };
        shop.ShopGroups["heroSupplyCrates"] = new() { Name = ScriptLocalization.ui_shop_tab_hero_supply_crates };
        shop.ShopGroups["coolantSupplyCrates"] = new() { Name = ScriptLocalization.ui_shop_tab_coolant_supply_crates };
        shop.ShopGroups["perkSupplyCrates"] = new() { Name = ScriptLocalization.ui_shop_tab_perk_supply_crates };
        return shop;
    }

    public static string GetShopItemName(string shopItemId) => shopItemId;

    private static void AddCrates(ShopItemsResponse shop, string group, params (string Kind, uint Supply)[] crates)
    {
        var price = 0;
        foreach (var (kind, supply) in crates)
        {
            var offer = Offer($"id_item_supply_crate_{kind}", price += 60, group, 0);
            offer.SupplyType = ShopItemSupplyType.Limited;
            offer.MaxSupply = 600;
            offer.Supply = supply;
            shop.ShopItems.Add(offer);
        }
    }

    private static ShopItem Offer(string id, float price, string group, uint order) => new()
    {
        ShopSetId = Set,
        ShopItemId = id,
        ItemId = id,
        CurrencyOptions = { new CurrencyOption { CurrencyId = Coin, Price = price } },
        GroupId = group,
        GroupOrder = order,
    };
}
