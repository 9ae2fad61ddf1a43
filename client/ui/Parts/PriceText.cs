using Borvane.Client.Services;
using Borvane.Game.Core;

namespace Borvane.Client.Ui;

/// <summary>Writes prices.</summary>
public static class PriceText
{
    private const string Affordable = "#FFFFFF";
    private const string TooExpensive = "#FF002D";

    /// <summary>Writes a price, in red if the player can't afford it.</summary>
    public static string Of(uint price, string currencyId)
    {
        var color = ServiceLocator.Resolve<IInventoryRepository>().HasSufficientQuantity(currencyId, (int)price, out _, out _) ? Affordable : TooExpensive;
        return $"<color={color}>{price}</color>";
    }

    /// <inheritdoc cref="Of(uint, string)"/>
    public static string Of(in ItemQuantity price) => Of(price.Quantity, price.ItemData.Id);
}
