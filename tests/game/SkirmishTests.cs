using Borvane.Engine;
using Borvane.Game.Bots;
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
            var own = match.Play(0);
            var place = match.OnServer(own).Position;
            Assert.InRange(Vector3.Distance(place, Ring(match).NextSafeZonePosition), 12, Ring(match).NextRadius.Value + 3);
            match.Server.Run(match.OnServer(own).ServerCmdKillSelf);
            match.RunUntil(() => match.Clients[0].Run(() => ServiceLocator.Resolve<Borvane.Game.Character.PlayerManager>().PlayerEntity.Value) is null);
        }
    }

    private static IShrinkingRing Ring(GameMatch match) => match.Server.Run(ServiceLocator.Resolve<IShrinkingRing>);
}
