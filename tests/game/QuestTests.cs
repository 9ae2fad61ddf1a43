using System.Text;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Protocol.Quests;
using QuestsConfig = Borvane.Game.Core.QuestsConfig;

namespace Borvane.Tests.Game;

public sealed class QuestTests
{
    [Theory]
    [InlineData("QuestPlayedMatch", """ "rank": 3 """, QuestType.TypePlayedMatchWithRanks, "KEY_RANK 3")]
    [InlineData("QuestRankedMatch", """ "rank": 5, "shouldIncludeType": true, "heroClasses": ["Tank"] """, QuestType.TypeRankWithHeroes,
        "KEY_RANK 5; KEY_INCLUSIVE 1; KEY_HERO_CLASS tank")]
    [InlineData("QuestRankedMatch", """ "rank": 5, "matchType": "Ability", "abilities": ["roll", "dash"] """, QuestType.TypeRankWithAbilities,
        "KEY_RANK 5; KEY_INCLUSIVE 0; KEY_ABILITY roll,dash")]
    [InlineData("QuestKillWithAbility", "", QuestType.TypeKillWithAbility, "KEY_ABILITY ")]
    [InlineData("QuestDamageDealtPerMatch", """ "damageAmount": 300 """, QuestType.TypeDamageDealtPerMatch, "KEY_DAMAGE 300; KEY_ABILITY ")]
    [InlineData("QuestKillWithAbilityPerMatch", """ "killCount": 2, "abilities": ["dash"] """, QuestType.TypeKillWithAbilityPerMatch,
        "KEY_KILL_COUNT 2; KEY_ABILITY dash")]
    [InlineData("QuestCollectCollectiblePerMatch", """ "collectAmount": 4, "collectibles": ["kit"] """, QuestType.TypeCollectibleCollectedPerMatch,
        "KEY_COLLECT_AMOUNT 4; KEY_COLLECTIBLE kit")]
    public void A_quest_contains_the_conditions_that_the_backend_counts(string kind, string fields, QuestType type, string requirements)
    {
        using var world = Read($$"""
            [
              { "id": "quest", "questId": { "type": "QuestId", "id": "id_quest" }, "type": "{{kind}}", {{fields}} },
              { "type": "AbilityId", "id": "roll" },
              { "type": "AbilityId", "id": "dash" },
              { "type": "CollectibleData", "id": "kit" }
            ]
            """);

        var message = world.Run(() => world.Assets.Get<AbstractQuestScriptableObject>("quest").Convert());

        Assert.Equal(type, message.Type);
        Assert.Equal(requirements, string.Join("; ", message.Requirements.Select(Describe)));
    }

    [Fact]
    public void Players_with_more_heroes_get_more_quests()
    {
        using var world = Read("""
            {
              "type": "QuestsConfig",
              "id": "quests",
              "heroCountConfigs": [
                { "type": "HeroCountToQuestsConfig", "heroCount": 0, "questNum": 3 },
                { "type": "HeroCountToQuestsConfig", "heroCount": 5, "questNum": 4 },
                { "type": "HeroCountToQuestsConfig", "heroCount": 10, "questNum": 5 }
              ]
            }
            """);
        var settings = world.Assets.Get<QuestsConfig>("quests");

        Assert.Equal([3, 3, 4, 5, 5], new[] { 0, 4, 5, 10, 99 }.Select(heroes => settings.GetHeroCountConfig(heroes).QuestNum));
        Assert.Equal(5, settings.GetHeroCountConfigFromQuestNum(4)!.HeroCount);
        Assert.Null(settings.GetHeroCountConfigFromQuestNum(9));
        Assert.Equal([5, 10], settings.GetPeakingHeroCountConfigs(0, 10).Select(row => row.HeroCount));
        Assert.Equal([10], settings.GetPeakingHeroCountConfigs(5, 10).Select(row => row.HeroCount));
    }

    private static World Read(string quests) => new(new WorldOptions
    {
        Content = new AssetCatalogue(
            new AssetTypes(typeof(DataAsset).Assembly, typeof(QuestsConfig).Assembly),
            new ContentFile("quests.json", () => Encoding.UTF8.GetBytes(quests))),
    });

    private static string Describe(QuestRequirement requirement) => requirement.StatCase switch
    {
        QuestRequirement.StatOneofCase.IntStat => Describe(requirement.IntStat.IntListMap, list => list.Value),
        QuestRequirement.StatOneofCase.FloatStat => Describe(requirement.FloatStat.FloatListMap, list => list.Value),
        _ => Describe(requirement.StringStat.StringListMap, list => list.Value),
    };

    private static string Describe<TList, T>(IDictionary<string, TList> map, Func<TList, IEnumerable<T>> values) =>
        $"{map.Single().Key} {string.Join(',', values(map.Single().Value))}";
}
