using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;

namespace Borvane.Client.Ui;

/// <summary>Shows how much of a currency the player has. Hidden if the item is no currency.</summary>
public sealed class CurrencyUiView : Component
{
    public required Picture CurrencyIcon { get; init; }

    public required Label CurrencyAmount { get; init; }

    /// <summary>Opens the shop.</summary>
    public required Button CurrencyButton { get; init; }

    public void Initialize(
        CurrencyContainerView currencyContainerView,
        IReadOnlyReactiveProperty<IReadOnlyList<InventoryItem>> inventory,
        ItemId? itemId,
        CompositeDisposable disposables)
    {
        var item = itemId is null ? null : ServiceLocator.Resolve<IItemRepository>().GetValueOrDefault(itemId.Id);
        Object.IsActive = item?.ItemCollection.CollectionType == CollectionType.Currency;
        if (!Object.IsActive)
            return;

        CurrencyIcon.Shown = ItemPictures.Find(item!);
        currencyContainerView.OpenShop.BindTo(CurrencyButton).AddTo(disposables);
        inventory.Listen(this, disposables, items =>
            CurrencyAmount.Text = $"{items.FirstOrDefault(owned => owned.ItemData?.ItemId == itemId)?.Quantity ?? 0}");
    }
}

/// <summary>Adds the amounts of currencies that the player has.</summary>
public static class CurrencyParts
{
    private static readonly string[] PlayerCurrencies = ["currency_soft", "currency_hard"];

    /// <summary>Adds the two currencies that every screen shows.</summary>
    public static CurrencyContainerView AddPlayerCurrencies(this Widget into) =>
        into.AddCurrencies(PlayerCurrencies.Select(currency => into.World.Assets.Get<ItemData>(currency).ItemId));

    /// <summary>Adds an amount for each currency, side by side.</summary>
    public static CurrencyContainerView AddCurrencies(this Widget into, params IEnumerable<ItemId> currencies)
    {
        var row = into.Add(new Row { Gap = 14 }, "currencies");
        return row.Object.Add(new CurrencyContainerView
        {
            CurrencyViews = [.. currencies.Select(currency => new CurrencyItemUiData(AddCurrency(row), currency))],
        });
    }

    private static CurrencyUiView AddCurrency(Row row)
    {
        var place = row.Add(new Stack(), "currency");
        var (amount, more) = place.AddPurse(null, hasMore: true);
        return place.Object.Add(new CurrencyUiView { CurrencyIcon = place.Object.GetInChildren<Picture>()!, CurrencyAmount = amount, CurrencyButton = more! });
    }
}
