using Borvane.Game.Character;
using Borvane.Game.Items;

namespace Borvane.Game.Checks;

/// <summary>
/// Checks that every map has enough spawn areas for players and for pick-ups, each with a table of the right kind.
/// </summary>
public sealed class SpawnAreaCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        foreach (var players in assets.All<PlayerSpawnAreaCollection>())
        {
            CheckTables<PlayerSpawnArea, PlayerSpawnData>(players, report);
            if (players.DropAreas.Count < 24)
                report.Error(players, "DropAreas", "must be 24 or more, or characters spawn on top of each other");
        }

        foreach (var pickUps in assets.All<CollectibleSpawnAreaCollection>())
        {
            CheckTables<CollectibleSpawnArea, CollectibleData>(pickUps, report);
            var limits = pickUps.GlobalSpawnProperties;
            if (limits.Sum(limit => limit.Min) > pickUps.DropAreas.Count || limits.Any(limit => limit.Min > limit.Max))
                report.Error(pickUps, "globalSpawnProperties", "have a Min above its Max, or more minimums in all than there are areas");
        }
    }

    private static void CheckTables<T, TItem>(DropAreaCollection<T, TItem> areas, ContentReport report)
        where T : DropArea<TItem>, new()
        where TItem : DataAsset
    {
        for (var i = 0; i < areas.DropAreas.Count; i++)
        {
            var area = areas.DropAreas[i];
            if (area.DropTableCollection?.DropTables.SelectMany(table => table.ItemWeightEntries).All(entry => entry.Key is TItem) != true)
                report.Error(areas, $"DropAreas[{i}]", $"needs a DropTableCollection of {typeof(TItem).Name}");

            if (area.Radius is < 0 or > 20)
                report.Error(areas, $"DropAreas[{i}].Radius", "must lie between 0 and 20 metres");
        }
    }
}
