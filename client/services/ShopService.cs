using Borvane.Protocol.Platform.Shop;
using Mixed;

namespace Borvane.Client.Services;

/// <summary>The shop in the game, with or without a backend.</summary>
public interface IBorvaneShopService
{
    /// <summary>The items for sale; null before the first answer.</summary>
    IReadOnlyReactiveProperty<ShopItemsResponse?> ShopItemsDetails { get; }

    IObservable<Unit> FetchShopItems();

    /// <summary>The caller has to put the purchased items into the inventory.</summary>
    IObservable<ShopItemPurchaseResponse> PurchaseShopItems(ShopItemPurchaseRequest request);
}

/// <summary>The shop that the screens use.</summary>
public interface IShopService
{
    /// <inheritdoc cref="IBorvaneShopService.ShopItemsDetails"/>
    IReadOnlyReactiveProperty<ShopItemsResponse?> ShopItemsDetails { get; }

    IObservable<Unit> FetchShopItems();

    /// <inheritdoc cref="IBorvaneShopService.PurchaseShopItems"/>
    IObservable<ShopItemPurchaseResponse> PurchaseShopItems(ShopItemPurchaseRequest request);
}

/// <inheritdoc cref="IShopService"/>
public sealed class ShopService(IBorvaneShopService borvaneShopService) : IShopService
{
    public IReadOnlyReactiveProperty<ShopItemsResponse?> ShopItemsDetails => borvaneShopService.ShopItemsDetails;

    public IObservable<Unit> FetchShopItems() => borvaneShopService.FetchShopItems();

    public IObservable<ShopItemPurchaseResponse> PurchaseShopItems(ShopItemPurchaseRequest request) => borvaneShopService.PurchaseShopItems(request);
}

/// <summary>The shop of the backend.</summary>
public sealed class BorvaneShopService(IWebService webService, Profile profile) : IBorvaneShopService
{
    private readonly BackendClient server = new(webService, profile.MetaServer, "/api/v1/shop");
    private readonly ReactiveProperty<ShopItemsResponse?> shopItemsDetails = new();

    public IReadOnlyReactiveProperty<ShopItemsResponse?> ShopItemsDetails => shopItemsDetails;

    public IObservable<Unit> FetchShopItems() => server
        .Get<ShopItemsResponse>("/")
        .Do(reply => shopItemsDetails.Value = reply is { ShopItems.Count: > 0, ShopGroups.Count: > 0 }
            ? reply
            : throw new RefusedReplyException("The backend returned no shop items."))
        .AsUnit();

    public IObservable<ShopItemPurchaseResponse> PurchaseShopItems(ShopItemPurchaseRequest request) => server
        .Change<ShopItemPurchaseResponse>("/purchase", request)
        .RefuseIf(static reply => reply is { Status: ShopItemPurchaseStatus.ShopItemPurchaseSuccess, PurchasedItems.Count: 0 });
}
