using Borvane.Protocol.Assets;
using Proto = Borvane.Protocol.Assets;

namespace Borvane.Game.Core;

/// <summary>Converts random rewards to messages for the backend.</summary>
public static class RangeDropTableConverter
{
    public static Proto.RangeDropTableSlot ToRangeDropTableSlot(this RangeDropTableSlot slot) => new()
    {
        TotalWeightOverride = slot.TotalWeightOverride,
        RangeDropTableSlotItems = { slot.RangeDropTableSlotItems.Select(ToRangeDropTableSlotItem) },
    };

    public static Proto.RangeDropTableSlotItem ToRangeDropTableSlotItem(this RangeDropTableSlotItem item) => new()
    {
        RangeEntry = item.RangeEntry.ToRangeEntry(),
        Weight = item.Weight,
        DropEntries = { item.DropEntries.Select(ToDropTableDropEntry) },
    };

    public static DropTableDropEntry ToDropTableDropEntry(this DropEntry entry) => new()
    {
        Asset = entry.ItemData.ToBorvaneAsset(populateItemData: false, populateAssetPath: false),
        Weight = entry.Weight,
    };

    public static DropTableRangeEntry ToRangeEntry(this RangeEntry entry) =>
        new() { Min = (uint)entry.Min, Max = (uint)entry.Max };
}
