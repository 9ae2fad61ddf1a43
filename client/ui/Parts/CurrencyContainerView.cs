using Borvane.Client.Shop;
using Borvane.Game.Core;

namespace Borvane.Client.Ui;

/// <summary>Which currency a counter shows.</summary>
public readonly record struct CurrencyItemUiData(CurrencyUiView UiView, ItemId? ItemId);

/// <summary>Shows the player's currencies, and leads to the shop.</summary>
public sealed class CurrencyContainerView : Component
{
    public required IReadOnlyList<CurrencyItemUiData> CurrencyViews { get; init; }

    public ReactiveCommand OpenShop { get; } = new();

    public IEnumerable<CurrencyUiView> CurrencyUiViews => CurrencyViews.Select(currency => currency.UiView);

    /// <summary>Follows the player's inventory until the group is disposed.</summary>
    public void Initialize(IReadOnlyReactiveProperty<IReadOnlyList<InventoryItem>> inventory, CompositeDisposable disposables)
    {
        foreach (var currency in CurrencyViews)
            currency.UiView.Initialize(this, inventory, currency.ItemId, disposables);

        var navigator = Navigator.Of(Object);
        OpenShop.Listen(this, disposables, _ => ServiceLocator.Resolve<OpenShopModel>().Open(navigator));
    }
}
