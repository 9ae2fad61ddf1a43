namespace Borvane.Game.Core;

/// <summary>What the shop shows of an item beside its name.</summary>
public static class ItemDataUtility
{
    /// <summary>How much of its first item a bundle holds, if the shop is to show that.</summary>
    public static bool FetchQuantityOfFirstItemInDropTable(this ItemData itemData, out int count)
    {
        count = 0;
        if (itemData is not BlueprintData { showFirstItemCount: true, Results: [{ ItemData: RangeDropTable table }, ..] }
            || table.RangeDropTableSlots is not [{ RangeDropTableSlotItems: [var first, ..] }, ..])
            return false;

        count = first.RangeEntry.Min;
        return true;
    }
}
