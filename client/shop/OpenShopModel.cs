using Borvane.Client.Ui;

namespace Borvane.Client.Shop;

/// <summary>Leads to the shop from wherever something costs something.</summary>
public sealed class OpenShopModel(IRoute shopRoute)
{
    public bool IsOpen(Navigator navigator) => navigator.CurrentRoute.Value == shopRoute;

    public IObservable<Unit> Open(Navigator navigator) => navigator.NavigateTo(shopRoute);
}

/// <summary>Lets every screen of the lobby find the way into the shop.</summary>
public sealed class OpenShopModelProvider : Component
{
    private OpenShopModel? model;

    public required Route ShopRoute { get; init; }

    protected override void Created() => ServiceLocator.Register(model = new(ShopRoute));

    protected override void Destroyed() => ServiceLocator.Unregister(model!);
}
