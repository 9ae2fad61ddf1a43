using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Protocol.Quests;
using QuestsConfig = Borvane.Game.Core.QuestsConfig;

namespace Borvane.Tests.Game;

public sealed class QuestTests : IDisposable
{
    private readonly World world = new(new WorldOptions { Content = GameContent.All });

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData("play_matches", QuestType.TypePlayedMatchWithRanks, "KEY_RANK 0")]
    [InlineData("finish_with_tank", QuestType.TypeRankWithHeroes, "KEY_RANK 5; KEY_INCLUSIVE 1; KEY_HERO_CLASS tank")]
    [InlineData("kill_opponents", QuestType.TypeKillWithAbility, "KEY_ABILITY ")]
    [InlineData("deal_damage_single_match", QuestType.TypeDamageDealtPerMatch, "KEY_DAMAGE 300; KEY_ABILITY ")]
    [InlineData("kill_with_helicopter_per_match", QuestType.TypeKillWithAbilityPerMatch, "KEY_KILL_COUNT 2; KEY_ABILITY aircraft_gun")]
    [InlineData("collect_health_kits_in_single_match", QuestType.TypeCollectibleCollectedPerMatch,
        "KEY_COLLECT_AMOUNT 4; KEY_COLLECTIBLE data_collectible_small_health,data_collectible_large_health")]
    public void A_quest_tells_the_backend_what_to_count(string quest, QuestType type, string requirements)
    {
        var message = world.Run(() => world.Assets.Get<QuestRepository>("quests")["id_quest_" + quest].Convert());

        Assert.Equal(type, message.Type);
        Assert.Equal(requirements, string.Join("; ", message.Requirements.Select(Say)));
    }

    [Fact]
    public void A_rank_can_be_asked_for_without_some_abilities()
    {
        var quest = new ContentFile("quest.json", () => """
            {
              "type": "QuestRankedMatch",
              "id": "bare",
              "questId": { "type": "QuestId", "id": "id_bare" },
              "rank": 5,
              "matchType": "Ability",
              "abilities": [{ "type": "AbilityId", "id": "vampire" }, { "type": "AbilityId", "id": "brawler" }]
            }
            """u8.ToArray());
        using var own = new World(new WorldOptions { Content = new(new AssetTypes(typeof(DataAsset).Assembly, typeof(QuestId).Assembly), quest) });

        var message = own.Run(() => own.Assets.Get<QuestRankedMatch>("bare").Convert());

        Assert.Equal(QuestType.TypeRankWithAbilities, message.Type);
        Assert.Equal("KEY_RANK 5; KEY_INCLUSIVE 0; KEY_ABILITY vampire,brawler", string.Join("; ", message.Requirements.Select(Say)));
    }

    [Fact]
    public void More_heroes_open_more_quests()
    {
        var settings = world.Assets.Get<QuestsConfig>("quests");

        Assert.Equal([3, 3, 4, 5, 5], new[] { 0, 4, 5, 10, 99 }.Select(heroes => settings.GetHeroCountConfig(heroes).QuestNum));
        Assert.Equal(5, settings.GetHeroCountConfigFromQuestNum(4)!.HeroCount);
        Assert.Null(settings.GetHeroCountConfigFromQuestNum(9));
        Assert.Equal([5, 10], settings.GetPeakingHeroCountConfigs(0, 10).Select(row => row.HeroCount));
        Assert.Equal([10], settings.GetPeakingHeroCountConfigs(5, 10).Select(row => row.HeroCount));
    }

    private static string Say(QuestRequirement requirement) => requirement.StatCase switch
    {
        QuestRequirement.StatOneofCase.IntStat => Say(requirement.IntStat.IntListMap, list => list.Value),
        QuestRequirement.StatOneofCase.FloatStat => Say(requirement.FloatStat.FloatListMap, list => list.Value),
        _ => Say(requirement.StringStat.StringListMap, list => list.Value),
    };

    private static string Say<TList, T>(IDictionary<string, TList> map, Func<TList, IEnumerable<T>> values) =>
        $"{map.Single().Key} {string.Join(',', values(map.Single().Value))}";
}
