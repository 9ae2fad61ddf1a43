using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;
using Borvane.Game.Core;

namespace Borvane.Client.Ui;

/// <summary>An amount of a currency: a price, or a reward.</summary>
public sealed class CurrencyQuantityUi : Component
{
    public required Picture CurrencyIcon { get; init; }

    public required Label Quantity { get; init; }

    public void Setup(ItemData itemData, uint quantity)
    {
        CurrencyIcon.Shown = ItemPictures.Find(itemData);
        Quantity.Text = $"{quantity}";
    }
}

/// <summary>Adds amounts.</summary>
public static class CurrencyQuantityParts
{
    /// <summary>Adds an amount with its picture. In a row the amount is beside the picture, in a column below it.</summary>
    public static CurrencyQuantityUi AddCurrencyQuantity(this Line into, float pictureSize, TextStyle style)
    {
        var icon = into.Add(new Picture { Width = pictureSize, Height = pictureSize });
        return into.Object.Add(new CurrencyQuantityUi { CurrencyIcon = icon, Quantity = into.AddLabel(style) });
    }
}
