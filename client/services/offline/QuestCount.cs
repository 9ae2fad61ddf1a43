using Borvane.Game.Abilities;
using Borvane.Game.Core;
using Borvane.Game.Items;
using Borvane.Protocol.Quests;

namespace Borvane.Client.Services.Offline;

/// <summary>Says how far a match brings a quest on, as the backend counts it.</summary>
public static class QuestCount
{
    /// <summary>What has to be done in one match counts once for each match in which it was.</summary>
    public static float Of(AbstractQuestScriptableObject quest, QuestSummary match) => quest switch
    {
        QuestPlayedMatch played => Once(HasPlaced(match, played.Rank)),
        QuestRankedMatch ranked => Once(HasPlaced(match, ranked.Rank) && Fits(ranked, match)),
        QuestKillWithAbility kill => Sum(match.KillCount?.IntMap, kill.Abilities),
        QuestKillWithAbilityPerMatch kill => Once(Sum(match.KillCount?.IntMap, kill.Abilities) >= kill.KillCount),
        QuestDamageWithAbility hurt => Sum(match.DamageDealt?.FloatMap, hurt.Abilities),
        QuestDamageDealtPerMatch hurt => Once(Sum(match.DamageDealt?.FloatMap, hurt.Abilities) >= hurt.DamageAmount),
        QuestHeroAbilityExecution used => Sum(match.HeroAbilitySuccessCounter?.IntMap, used.Abilities),
        QuestHealthRecoveredPerMatch healed => Once(match.HealthRecovered >= healed.HealAmount),
        QuestCollectCollectible found => Found(match, found.Collectibles).Sum(),
        QuestCollectCollectiblePerMatch found => Once(Found(match, found.Collectibles).Sum() >= found.CollectAmount),
        QuestCollectDifferentCollectiblePerMatch found => Once(Found(match, found.Collectibles).Count() >= found.CollectAmount),
        _ => throw new ArgumentOutOfRangeException(nameof(quest), quest, "Nobody counts this kind of quest: say here what brings it on."),
    };

    private static float Once(bool isDone) => isDone ? 1 : 0;

    /// <summary>A quest without a rank asks for none.</summary>
    private static bool HasPlaced(QuestSummary match, int rank) => match.Rank > 0 && (rank == 0 || match.Rank <= rank);

    /// <summary>A hero is of one of the classes, or wears one of the abilities; or just not.</summary>
    private static bool Fits(QuestRankedMatch quest, QuestSummary match)
    {
        var has = quest.QuestType == QuestType.TypeRankWithHeroes
            ? quest.HeroClasses.Contains(match.HeroClass)
            : match.GadgetEquipped.Concat(match.PerksEquipped).Any(worn => quest.Abilities.Any(ability => ability.Id == worn));
        return has == quest.ShouldIncludeType;
    }

    /// <summary>Without any named, all count.</summary>
    private static float Sum<T>(IEnumerable<KeyValuePair<string, T>>? counts, IReadOnlyList<AbilityId> abilities)
        where T : IConvertible => (counts ?? [])
        .Where(count => abilities.Count == 0 || abilities.Any(ability => ability.Id == count.Key))
        .Sum(count => count.Value.ToSingle(null));

    private static IEnumerable<int> Found(QuestSummary match, IReadOnlyList<CollectibleData> collectibles) => (match.CollectibleCollectedCounter?.IntMap ?? [])
        .Where(count => collectibles.Count == 0 || collectibles.Any(collectible => collectible.AssetName == count.Key))
        .Select(count => count.Value);
}
