using Borvane.Game.Core;
using Borvane.Protocol.Assets;

namespace Borvane.Client.Services.Offline;

/// <summary>Draws rewards from a table of random ones.</summary>
public static class DropTableUtility
{
    public static void GetAssetsFromDropTable(IList<Asset> results, RangeDropTable rangeDropTable)
    {
        foreach (var slot in rangeDropTable.RangeDropTableSlots)
        {
            if (slot.GetRandomSlotItem() is { } drawn && drawn.GetRandomItemData() is { } item)
                AddItemToResults(results, item, (uint)drawn.GetRandomCount());
        }
    }

    /// <summary>Adds an item to the results. Fungible items of one kind are counted together.</summary>
    public static void AddItemToResults(IList<Asset> results, ItemData itemData, uint quantity)
    {
        var asset = itemData.GenerateEmbeddedAsset(quantity);
        var same = itemData.TokenFungibility == TokenFungibility.Fungible
            ? results.FirstOrDefault(result => result.AssetId.Equals(asset.AssetId))
            : null;
        if (same is null)
            results.Add(asset);
        else
            same.Quantity += quantity;
    }
}
