using static Borvane.Client.Inventory.InventoryItemViewModel;

namespace Borvane.Client.Inventory;

/// <summary>Formats the texts on an item's cell.</summary>
public static class ItemViewExtensions
{
    public static string GetQuantityText(this InventoryItemViewModel cell) => cell.ItemQuantityFormat switch
    {
        QuantityFormat.None => $"{cell.Quantity:N0}",
        QuantityFormat.XPrefix => $"x{cell.Quantity:N0}",
        QuantityFormat.ReplaceWithPercentage => cell.GetPercentageText(),
        QuantityFormat.QuantityOverTargetQuantity => $"{cell.Quantity:N0}/{cell.TargetQuantity:N0}",
        QuantityFormat.TargetQuantityOverQuantity => $"{cell.TargetQuantity:N0}/{cell.Quantity:N0}",
        QuantityFormat.QuantityToTargetQuantity => $"{cell.Quantity:N0} ~ {cell.TargetQuantity:N0}",
        _ => "",
    };

    public static string GetPercentageText(this InventoryItemViewModel cell) => $"{cell.Percentage:N2}%";
}
