using Borvane.Game.Core;

namespace Borvane.Game.Items;

/// <summary>Draws what lies in each area of a map, and minds how many of some kinds the whole map should and may have.</summary>
public sealed class CollectibleDraw(IReadOnlyList<GlobalSpawnProperty> limits, CollectibleData emptyCollectible)
{
    private readonly int[] counters = new int[limits.Count];

    /// <summary>An area that serves a minimum has that one thing; any other has as many as its tables say.</summary>
    public List<CollectibleData> From(CollectibleSpawnArea area)
    {
        area.Init();
        if (TryServeMinimum(area.WeightedDropTable, out var needed))
            return [needed];

        var drawn = new List<CollectibleData>();
        var left = area.WeightedDropTable.ToList();
        for (var count = DropHelper.GetRandomCount(left, area.CountDropTable); count > 0;)
        {
            if (!DropHelper.GetRandomSpawn(left, out var index, out var collectible))
                break;

            left.RemoveAt(index);
            if (collectible == emptyCollectible)
            {
                count--;
            }
            else if (collectible is not null && IsAllowed(collectible))
            {
                drawn.Add(collectible);
                count--;
            }
        }

        return drawn;
    }

    private bool TryServeMinimum(List<DropTableElement<CollectibleData>> table, out CollectibleData needed)
    {
        for (var i = 0; i < limits.Count; i++)
        {
            var collectibles = limits[i].Collectibles;
            if (counters[i] < limits[i].Min
                && table.Select(entry => entry.DropItem!).Distinct().Where(collectibles.Contains).GetRandom(out _, out needed!))
            {
                counters[i]++;
                return true;
            }
        }

        needed = null!;
        return false;
    }

    /// <summary>Counts it where there is still room. What no limit names there may always be.</summary>
    private bool IsAllowed(CollectibleData collectible)
    {
        var isLimited = false;
        for (var i = 0; i < limits.Count; i++)
        {
            if (!limits[i].Collectibles.Contains(collectible))
                continue;

            isLimited = true;
            if (counters[i] < limits[i].Max)
            {
                counters[i]++;
                return true;
            }
        }

        return !isLimited;
    }
}
