namespace Borvane.Game.Core;

/// <summary>Details that the shop shows beside an item's name.</summary>
public static class ItemDataUtility
{
    /// <summary>Returns how much of its first item a bundle holds, if the shop should show that.</summary>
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
