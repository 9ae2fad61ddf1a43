using Borvane.Game.Core;

namespace Borvane.Game.Checks;

/// <summary>Checks that every random reward can be drawn, and yields an item rather than another table.</summary>
public sealed class RangeDropTableCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        foreach (var table in assets.All<RangeDropTable>())
        {
            for (var i = 0; i < table.RangeDropTableSlots.Count; i++)
            {
                var items = table.RangeDropTableSlots[i].RangeDropTableSlotItems;
                for (var k = 0; k < items.Length; k++)
                    CheckItem(table, items[k], $"rangeDropTableSlots[{i}].RangeDropTableSlotItems[{k}]", report);
            }
        }
    }

    private static void CheckItem(RangeDropTable table, RangeDropTableSlotItem item, string path, ContentReport report)
    {
        if (item.Weight <= 0 || item.DropEntries.Length == 0 || item.DropEntries.Any(entry => entry.Weight <= 0))
            report.Error(table, path, "can't be drawn: it needs entries, and weights above 0");

        if (item.RangeEntry.Min < 0 || item.RangeEntry.Min > item.RangeEntry.Max)
            report.Error(table, path + ".RangeEntry", "needs a Min of 0 or more, and a Max that is not below it");

        if (item.DropEntries.Any(entry => entry.ItemData is RangeDropTable))
            report.Error(table, path, "holds another table, which is never drawn from");
    }
}
