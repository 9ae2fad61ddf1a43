using Borvane.Client.Progression;
using Borvane.Engine;

namespace Borvane.Tests.Client;

public sealed class QuestTextTests : IDisposable
{
    private readonly World world = new(new WorldOptions { Content = GameContent.All, Seed = 1 });

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData("play_matches", "Play 2 matches")]
    [InlineData("finish_with_rank", "Finish 2 matches in the top 3")]
    [InlineData("finish_with_tank", "Finish in the top 5 with a Tank")]
    [InlineData("collect_health_kits_in_single_match", "Pick up 4 health kits in a single match")]
    [InlineData("deal_damage_single_match", "Deal 300 damage in a single match")]
    public void The_text_of_a_quest_contains_its_numbers(string quest, string text) =>
        Assert.Equal(text, world.Run(() => world.Assets.Get<QuestClientRepository>("quest_texts")["id_quest_" + quest].GetQuestText()));

    [Fact]
    public void The_boost_for_a_watched_video_is_drawn_with_the_configured_odds() => world.Run(() =>
    {
        var quests = world.Assets.Get<QuestClientRepository>("quest_texts");

        var drawn = Enumerable.Range(0, 20_000).Select(_ => quests.GetRandomEmbeddedQuestRewardBoost()).CountBy(boost => boost).ToDictionary();

        Assert.Equal((20, 100), (quests.GetMinEmbeddedQuestRewardBoost(), quests.GetMaxEmbeddedQuestRewardBoost()));
        Assert.Equal(0.5, drawn[20] / 20_000.0, 0.02);
        Assert.Equal(0.05, drawn[100] / 20_000.0, 0.01);
    });
}
