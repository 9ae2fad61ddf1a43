using Borvane.Client.Ui;

namespace Borvane.Client.Lobby;

/// <summary>Leads to the shop from wherever something costs something.</summary>
public sealed class OpenShopModel(IRoute shopRoute)
{
    public IObservable<Unit> Open(Navigator navigator) => navigator.NavigateTo(shopRoute);
}
