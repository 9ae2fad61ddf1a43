using Borvane.Game.Abilities;
using Borvane.Game.Core;
using Borvane.Game.Items;
using Borvane.Protocol.Quests;

namespace Borvane.Client.Services.Offline;

/// <summary>Computes the progress that a match gives to a quest, by the backend's rules.</summary>
public static class QuestCount
{
    /// <summary>A quest that has to be fulfilled within one match gets 1 for each match in which it was.</summary>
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
        _ => throw new ArgumentOutOfRangeException(nameof(quest), quest, "This kind of quest is not counted: add what advances it here."),
    };

    private static float Once(bool isDone) => isDone ? 1 : 0;

    /// <summary>Whether the player has reached this rank. 0 accepts any rank.</summary>
    private static bool HasPlaced(QuestSummary match, int rank) => match.Rank > 0 && (rank == 0 || match.Rank <= rank);

    /// <summary>
    /// Whether the hero has one of the quest's classes, or one of its abilities. Some quests ask for the opposite.
    /// </summary>
    private static bool Fits(QuestRankedMatch quest, QuestSummary match)
    {
        var has = quest.QuestType == QuestType.TypeRankWithHeroes
            ? quest.HeroClasses.Contains(match.HeroClass)
            : match.GadgetEquipped.Concat(match.PerksEquipped).Any(worn => quest.Abilities.Any(ability => ability.Id == worn));
        return has == quest.ShouldIncludeType;
    }

    /// <summary>Without any abilities, all counts are added up.</summary>
    private static float Sum<T>(IEnumerable<KeyValuePair<string, T>>? counts, IReadOnlyList<AbilityId> abilities)
        where T : IConvertible => (counts ?? [])
        .Where(count => abilities.Count == 0 || abilities.Any(ability => ability.Id == count.Key))
        .Sum(count => count.Value.ToSingle(null));

    private static IEnumerable<int> Found(QuestSummary match, IReadOnlyList<CollectibleData> collectibles) => (match.CollectibleCollectedCounter?.IntMap ?? [])
        .Where(count => collectibles.Count == 0 || collectibles.Any(collectible => collectible.AssetName == count.Key))
        .Select(count => count.Value);
}
