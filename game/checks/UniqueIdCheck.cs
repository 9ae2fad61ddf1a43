using Borvane.Game.Abilities;
using Borvane.Game.Core;

namespace Borvane.Game.Checks;

/// <summary>Checks that ids are unique, because they are stored with players and sent as text.</summary>
public sealed class UniqueIdCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        Unique(assets.All<AbilityId>(), id => id.Id, report);
        Unique(assets.All<CharacterId>(), id => id.Id, report);
        Unique(assets.All<ItemId>(), id => id.Id, report);
        Unique(assets.All<ItemId>(), id => id.IntegerId, report);
        Unique(assets.All<QuestId>(), id => id.Id, report);
        Unique(assets.All<SeasonPassId>(), id => id.Id, report);
        Unique(assets.All<PathRewardsId>(), id => id.Id, report);
        Unique(assets.All<AbstractAbilityScriptableObject>(), ability => ability.Id.Id, report);
        Unique(assets.All<ItemData>(), item => item.Id, report);
        Unique(assets.All<AbstractQuestScriptableObject>(), quest => quest.Id, report);

        KeepFree<ItemRepository, ItemData>(assets, report);
        KeepFree<QuestRepository, AbstractQuestScriptableObject>(assets, report);
        KeepFree<SeasonPassRepository, SeasonPass>(assets, report);
        KeepFree<PathRewardsRepository, PathRewards>(assets, report);
    }

    /// <summary>Checks that the number for the next id is above all numbers in use.</summary>
    private static void KeepFree<TRepository, TValue>(AssetStore assets, ContentReport report)
        where TRepository : IdRepository<TValue>
    {
        var highest = assets.All<AbstractId<TRepository>>().Max(id => id.IntegerId);
        foreach (var repository in assets.All<TRepository>().Where(repository => repository.NextIntegerId <= highest))
            report.Error(repository, "nextIntegerId", $"must be {highest + 1} or more: {highest} is already used");
    }

    private static void Unique<T, TKey>(IReadOnlyList<T> all, Func<T, TKey> keyOf, ContentReport report)
        where T : DataAsset
    {
        foreach (var same in all.GroupBy(keyOf).Where(group => group.Count() > 1))
        {
            foreach (var asset in same.Skip(1))
                report.Error(asset, "", $"has the id '{same.Key}' like '{same.First()}': give one of them another");
        }
    }
}
