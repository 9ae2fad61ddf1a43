using Borvane.Game.Abilities;
using Borvane.Game.Items;
using Borvane.Protocol.DataTypes;
using Borvane.Protocol.Quests;

namespace Borvane.Game.Core;

/// <summary>Converts quests to messages for the backend.</summary>
public static class QuestDataBorvaneQuestConverter
{
    public static QuestData ToBorvaneQuest(this AbstractQuestScriptableObject questData, bool populateItemData)
    {
        var message = new QuestData
        {
            Id = questData.Id,
            Category = questData.QuestCategory,
            Type = questData.QuestType,
            Rewards = { questData.Rewards.Select(reward => reward.ItemData.ToAsset(reward.Quantity)) },
            RequiredProgress = questData.Progress,
            SeasonCurrencyQty = (uint)questData.SeasonCurrencyQty,
        };
        if (populateItemData)
            message.Requirements.Add(RequirementsOf(questData));

        return message;
    }

    public static void AddToStatRequirement(IEnumerable<string> collection, QuestRequirementKeys key, QuestRequirement requirement) =>
        (requirement.StringStat ??= new StringListStat()).StringListMap.Add(key.ToOriginalName(), new StringList { Value = { collection } });

    public static void AddToStatRequirement(IEnumerable<int> collection, QuestRequirementKeys key, QuestRequirement requirement) =>
        (requirement.IntStat ??= new IntListStat()).IntListMap.Add(key.ToOriginalName(), new IntList { Value = { collection } });

    public static void AddToStatRequirement(IEnumerable<float> collection, QuestRequirementKeys key, QuestRequirement requirement) =>
        (requirement.FloatStat ??= new FloatListStat()).FloatListMap.Add(key.ToOriginalName(), new FloatList { Value = { collection } });

    private static QuestRequirement[] RequirementsOf(AbstractQuestScriptableObject questData) => questData switch
    {
        QuestCollectCollectible quest => [Needs(quest.Collectibles)],
        QuestCollectCollectiblePerMatch quest => [Needs(QuestRequirementKeys.KeyCollectAmount, quest.CollectAmount), Needs(quest.Collectibles)],
        QuestCollectDifferentCollectiblePerMatch quest => [Needs(QuestRequirementKeys.KeyCollectAmount, quest.CollectAmount), Needs(quest.Collectibles)],
        QuestDamageDealtPerMatch quest => [Needs(QuestRequirementKeys.KeyDamage, quest.DamageAmount), Needs(quest.Abilities)],
        QuestDamageWithAbility quest => [Needs(quest.Abilities)],
        QuestHealthRecoveredPerMatch quest => [Needs(QuestRequirementKeys.KeyHealth, quest.HealAmount)],
        QuestHeroAbilityExecution quest => [Needs(quest.Abilities)],
        QuestKillWithAbility quest => [Needs(quest.Abilities)],
        QuestKillWithAbilityPerMatch quest => [Needs(QuestRequirementKeys.KeyKillCount, quest.KillCount), Needs(quest.Abilities)],
        QuestPlayedMatch quest => [Needs(QuestRequirementKeys.KeyRank, quest.Rank)],
        QuestRankedMatch quest =>
        [
            Needs(QuestRequirementKeys.KeyRank, quest.Rank),
            Needs(QuestRequirementKeys.KeyInclusive, quest.ShouldIncludeType ? 1 : 0),
            quest.QuestType == QuestType.TypeRankWithAbilities
                ? Needs(quest.Abilities)
                : Needs(QuestRequirementKeys.KeyHeroClass, quest.HeroClasses.Select(heroClass => heroClass.ToString().ToLowerInvariant())),
        ],
        _ => throw new ArgumentOutOfRangeException(nameof(questData), questData, "There is no message for this kind of quest."),
    };

    private static QuestRequirement Needs(IEnumerable<AbilityId> abilities) =>
        Needs(QuestRequirementKeys.KeyAbility, abilities.Select(ability => ability.Id));

    // Collectibles are identified by their asset's name, as in the statistics of a match.
    private static QuestRequirement Needs(IEnumerable<CollectibleData> collectibles) =>
        Needs(QuestRequirementKeys.KeyCollectible, collectibles.Select(collectible => collectible.AssetName));

    private static QuestRequirement Needs(QuestRequirementKeys key, IEnumerable<string> names)
    {
        var requirement = new QuestRequirement();
        AddToStatRequirement(names, key, requirement);
        return requirement;
    }

    private static QuestRequirement Needs(QuestRequirementKeys key, int number)
    {
        var requirement = new QuestRequirement();
        AddToStatRequirement([number], key, requirement);
        return requirement;
    }

    private static QuestRequirement Needs(QuestRequirementKeys key, float number)
    {
        var requirement = new QuestRequirement();
        AddToStatRequirement([number], key, requirement);
        return requirement;
    }
}
