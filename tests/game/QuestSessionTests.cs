using Borvane.Game.Bots;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using Borvane.Protocol.Quests;
using WQZ;

namespace Borvane.Tests.Game;

public sealed class QuestSessionTests
{
    private static readonly Vector3 Here = new(0, 0, -26);
    private static readonly Vector3 There = new(5, 0, -26);

    [Fact]
    public void The_server_records_the_actions_of_players_but_not_of_bots()
    {
        using var match = new GameMatch(clients: 1, bots: 1);
        var player = match.OnServer(match.Play(0, "id_item_hero_guardian"));
        var bot = match.Server.Run(() => ServiceLocator.Resolve<MatchSessionModel>().PlayersInMatch.Single(each => !each.IsHumanPlayer));
        bot.Get<BotMind>()!.IsEnabled = false;
        player.Position = Here;
        bot.Position = There;
        match.Run(3);
        var health = bot.Health.Value + bot.Armour.Value;
        var weapon = player.CurrentWeaponId;
        while (bot.IsAlive.Value)
            match.Pull(match.On(0, player), There);

        var summary = SummaryOf(player)!;
        Assert.Equal(player.PlayerId.Value, summary.PlayerId);
        Assert.Equal(HeroClass.Tank, summary.HeroClass);
        Assert.Equal(1, summary.KillCount.IntMap[weapon]);
        Assert.InRange(summary.DamageDealt.FloatMap[weapon], health, health * 1.5f);
        Assert.Null(summary.CollectibleCollectedCounter);
        Assert.Null(SummaryOf(bot));

        match.Server.Run(() => ServiceLocator.Resolve<QuestSessionModel>().Reset());
        Assert.Null(SummaryOf(player));

        QuestSummary? SummaryOf(PlayerEntity of) => match.Server.Run(() => ServiceLocator.Resolve<QuestSessionModel>().GetQuestSummary(of));
    }
}
