using Borvane.Client.Services;
using Borvane.Game.Core;

namespace Borvane.Client.Ui;

/// <summary>Writes prices.</summary>
public static class PriceText
{
    private static readonly Color TooExpensive = Color.Hex(0xFF002D);

    /// <summary>Returns red if the player can't afford the price, and white otherwise.</summary>
    public static Color ColorOf(uint price, string currencyId)
    {
        var inventory = ServiceLocator.Resolve<IInventoryRepository>();
        return inventory.HasSufficientQuantity(currencyId, (int)price, out _, out _) ? Color.White : TooExpensive;
    }

    /// <summary>Writes a price, in red if the player can't afford it.</summary>
    public static string Of(uint price, string currencyId) => $"<color={ColorOf(price, currencyId)}>{price}</color>";

    /// <inheritdoc cref="Of(uint, string)"/>
    public static string Of(in ItemQuantity price) => Of(price.Quantity, price.ItemData.Id);
}
