using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Game.Items;

namespace Borvane.Game.Checks;

/// <summary>Checks that pick-ups and heroes on a map are each drawn from a single table.</summary>
public sealed class DropTableCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        var items = assets.Get<ItemRepository>("items");
        foreach (var collection in assets.All<DropTableCollection>())
        {
            if (collection.DropTables is not [{ CountWeightEntries.Count: > 0, ItemWeightEntries: { Count: > 0 } entries }])
                report.Error(collection, "DropTables", "must be a single table with counts and items: the weights of several are not combined");
            else if (!entries.TrueForAll(entry => entry.Key is CollectibleData) && !entries.TrueForAll(entry => entry.Key is PlayerSpawnData))
                report.Error(collection, "DropTables[0].ItemWeightEntries", "must all be pick-ups or all be heroes");
        }

        foreach (var spawn in assets.All<PlayerSpawnData>().Where(spawn => !items.ContainsKey(spawn.CharacterItemId.Id)))
            report.Error(spawn, "characterItemId", "names a hero that is not in the catalogue");
    }
}
