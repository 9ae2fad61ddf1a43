using Borvane.Client.Crafting;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using Borvane.Protocol.Crafting;

namespace Borvane.Client.Inventory;

/// <summary>Opens an owned crate, and shows what was in it, or why it can't be opened.</summary>
internal static class CrateOpening
{
    /// <param name="owned">The player's items, from which the materials are taken.</param>
    public static IObservable<Unit> Open(InventoryItemBluePrint crate, IReadOnlyList<InventoryItemViewModel> owned)
    {
        if (FindMaterials(crate.BlueprintData!, owned) is not { } materials)
            return CraftingOutcome.ShowError(CraftingStatus.InsufficientMaterials);

        var request = new CraftingRequest { Recipe = crate.ToAsset().AssetId, CraftQuantity = 1, CraftingMaterials = { materials } };
        return CraftingOutcome.Settle(crate.BlueprintData!, request);
    }

    /// <summary>Null when something is missing, as the backend would only refuse.</summary>
    private static List<Asset>? FindMaterials(BlueprintData crate, IReadOnlyList<InventoryItemViewModel> owned)
    {
        var materials = new List<Asset>();
        foreach (var requirement in crate.Requirements)
        {
            var cell = owned.FirstOrDefault(cell => cell.ItemData!.Id == requirement.ItemData.Id);
            if (cell?.Item is null || cell.Quantity < requirement.Quantity)
                return null;

            materials.Add(cell.Item.ToAsset(requirement.Quantity));
        }

        return materials;
    }
}
