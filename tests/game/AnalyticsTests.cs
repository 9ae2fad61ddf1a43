using System.Text.Json;
using Borvane.Game.Bots;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Protocol.Match;
using WQZ;

namespace Borvane.Tests.Game;

public sealed class AnalyticsTests
{
    // Open ground in the middle of the village.
    private static readonly Vector3 Here = new(0, 0, -26);
    private static readonly Vector3 There = new(8, 0, -26);

    [Fact]
    public void The_server_counts_ability_uses_evasions_and_kills()
    {
        using var match = new GameMatch(clients: 1, bots: 1);
        var analytics = match.Server.Run(ServiceLocator.Resolve<ServerAnalyticService>);
        var bot = match.Server.Run(() => ServiceLocator.Resolve<MatchSessionModel>().PlayersInMatch.Single());
        bot.Get<BotMind>()!.IsEnabled = false;
        var own = match.Play(0);
        match.Server.Run(analytics.StartMatch);
        match.Place(own, Here);
        match.Run(30);

        foreach (var ability in (CharacterActions[])[CharacterActions.GadgetAbility, CharacterActions.HeroAbility, CharacterActions.SupportAbility])
        {
            own.PlayerInput.Set(Vector2.Zero, Here - Vector3.UnitZ * 8, ability);
            match.Run(0.3);
            own.PlayerInput.Set(Vector2.Zero, Here - Vector3.UnitZ * 8, CharacterActions.None);
            match.Run(2);
        }

        match.Place(own, Here);
        match.Place(bot, There);
        match.Run(1);
        var roll = match.Server.Assets.Get<DodgeRollAbilityScriptableObject>("dodge_roll");
        match.Server.Run(() => bot.AbilitySystemCharacter.ApplyOwn(roll.OnCastGameplayEffect));
        match.Pull(own, There);
        match.Run(0.2);
        while (bot.IsAlive.Value)
            match.Pull(own, There);

        var weapon = match.OnServer(own).CurrentWeaponId;
        var death = EventOf(bot);
        var summary = match.Server.Run(analytics.EndMatch);
        var shooter = summary.PlayerStats.Single(player => !player.IsBot);
        var victim = summary.PlayerStats.Single(player => player.IsBot);

        // The support ability is not ready yet, so trying to use it doesn't count.
        Assert.Equal([1u, 1, 0], Uses(shooter));
        Assert.Equal([0u, 0, 0], Uses(victim));
        Assert.Equal(1, shooter.Score["kills"]);
        Assert.Equal((shooter.PlayerId, weapon), (victim.Death.KillerId, victim.Death.KillerWeaponId));
        Assert.Equal(AnalyticsAbilityType.Weapon, victim.Death.KillerAbilitySourceType);
        Assert.InRange(victim.Death.MatchTime, 30, 60);
        Assert.EndsWith(" + PlayerBot", victim.PlayerId);

        using var json = JsonDocument.Parse(death.ExtractEventString());
        var data = json.RootElement.GetProperty("event_data");
        Assert.Equal(1, data.GetProperty("hero_ability").GetProperty("projectile_evaded_count").GetInt32());
        Assert.Equal(There.X, data.GetProperty("death_pos_x").GetSingle(), 0.5f);

        // The statistics of the next match start empty.
        Assert.Empty(match.Server.Run(analytics.EndMatch).PlayerStats);
        Assert.Empty(match.Errors);

        HeroMatchFinishEvent EventOf(PlayerEntity player) =>
            analytics.TryGetHeroMatchFinishEvent(player, out var found) ? found : throw new InvalidOperationException("The event is missing.");
    }

    private static uint[] Uses(PlayerMatchStat player) =>
        [player.AbilityUseInfo["GADGET"].UseCount, player.AbilityUseInfo["HERO"].UseCount, player.AbilityUseInfo["SUPPORT"].UseCount];
}
