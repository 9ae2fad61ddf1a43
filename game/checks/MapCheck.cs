using Borvane.Game.Match.Maps;

namespace Borvane.Game.Checks;

/// <summary>Checks that every house has doors on two sides, and an interior id of its own.</summary>
public sealed class MapCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        foreach (var map in assets.All<MapData>())
        {
            var interiors = new HashSet<int>();
            for (var i = 0; i < map.Pieces.Count; i++)
            {
                if (map.Pieces[i] is not House house)
                    continue;

                if (BitOperations.PopCount((uint)house.Doors) < 2)
                    report.Error(map, $"Pieces[{i}]", "needs Doors on two sides, so that nobody is trapped inside");

                if (!interiors.Add(house.Interior))
                    report.Error(map, $"Pieces[{i}]", $"shares Interior {house.Interior} with another house: give it a number of its own");
            }
        }
    }
}
