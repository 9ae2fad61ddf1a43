using Borvane.Engine;
using Borvane.Game.Bots;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Game.Match;
using WQZ;

namespace Borvane.Tests.Game;

public sealed class SkirmishTests
{
    [Fact]
    public void Nobody_begins_amid_others_or_in_the_storm()
    {
        using var match = new GameMatch(bots: 8);
        match.RunUntil(() => Ring(match).Round.Value == 2, atMost: 100);
        for (var life = 0; life < 6; life++)
        {
            // Everybody else stands where there is room to begin: in the middle.
            match.Server.Run(() =>
            {
                foreach (var bot in ServiceLocator.Resolve<MatchSessionModel>().PlayersInMatch)
                {
                    bot.Get<BotMind>()!.IsEnabled = false;
                    bot.Position = Ring(match).NextSafeZonePosition;
                }
            });
            match.Clients[0].Run(() => ServiceLocator.Resolve<Skirmish>().Play(""));
            match.RunUntil(() => Player(match) is not null);
            var own = Player(match)!;
            var place = match.OnServer(own).Position;
            Assert.InRange(Vector3.Distance(place, Ring(match).NextSafeZonePosition), 12, Ring(match).NextRadius.Value + 3);
            match.Server.Run(match.OnServer(own).ServerCmdKillSelf);
            match.RunUntil(() => Player(match) is null);
        }
    }

    private static PlayerEntity? Player(GameMatch match) => match.Clients[0].Run(() => ServiceLocator.Resolve<PlayerManager>().PlayerEntity.Value);

    private static IShrinkingRing Ring(GameMatch match) => match.Server.Run(ServiceLocator.Resolve<IShrinkingRing>);
}
