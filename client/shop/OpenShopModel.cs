using Borvane.Client.Ui;

namespace Borvane.Client.Shop;

/// <summary>Opens the shop from every screen where something has a price.</summary>
public sealed class OpenShopModel(IRoute shopRoute)
{
    public bool IsOpen(Navigator navigator) => navigator.CurrentRoute.Value == shopRoute;

    public IObservable<Unit> Open(Navigator navigator) => navigator.NavigateTo(shopRoute);
}

/// <summary>Makes and registers the model that opens the shop, for all screens of the lobby.</summary>
public sealed class OpenShopModelProvider : Component
{
    private OpenShopModel? model;

    public required Route ShopRoute { get; init; }

    protected override void Created() => ServiceLocator.Register(model = new(ShopRoute));

    protected override void Destroyed() => ServiceLocator.Unregister(model!);
}
