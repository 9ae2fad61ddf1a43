using Borvane.Game.Core;

namespace Borvane.Game.Items;

/// <summary>
/// Draws at random which pick-ups lie in each area of a map, within the limits that some kinds have for the whole map.
/// </summary>
public sealed class CollectibleDraw(IReadOnlyList<GlobalSpawnProperty> limits, CollectibleData emptyCollectible)
{
    private readonly int[] counters = new int[limits.Count];

    /// <summary>
    /// Draws the pick-ups of one area. As long as some kinds are below their minimum, an area that offers one of them gets just
    /// that one.
    /// </summary>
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

    /// <summary>Counts a pick-up unless its kind has reached its maximum. Kinds without a limit are always allowed.</summary>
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
