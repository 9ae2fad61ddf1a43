using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Protocol.Match;
using WQZ;

namespace Borvane.Tests.Game;

public sealed class SafeZoneTests
{
    [Fact]
    public void The_safe_zone_shrinks_within_the_previous_one_until_nothing_is_left()
    {
        using var match = new GameMatch();
        match.Play(0);
        var server = Ring(match.Server);
        var client = Ring(match.Clients[0]);
        match.RunUntil(() => client.Round.Value == 1);
        Assert.Equal(new(0, 0), client.CurrentCenter.Value);
        var rounds = match.Server.Assets.Get<ShrinkingSafeZoneConfigList>("safe_zone").ShrinkingSafeZoneConfigs;
        Assert.InRange(client.TimeTillShrink.Value, rounds[0].pauseDuration - 5, rounds[0].pauseDuration);

        var round = 1;
        for (; round < rounds.Count; round++)
        {
            var center = server.CurrentCenter.Value;
            var radius = server.CurrentRadius.Value;
            var next = server.NextCenter.Value;
            var nextRadius = server.NextRadius.Value;
            Assert.Equal(radius * (1 - rounds[round - 1].shrinkPercentageOfPreviousRadius / 100), nextRadius, 0.01f);
            // A centre that can't be reached is moved to a place that can.
            Assert.InRange(Vector2.Distance(center, next), 0, radius - nextRadius + 5);

            match.RunUntil(() => server.TimeTillShrink.Value < 0, atMost: 100);
            Assert.Equal(radius, server.CurrentRadius.Value, 0.2f);
            match.RunUntil(() => server.CurrentRadius.Value == nextRadius, atMost: 31);
            match.Run(0.3);
            Assert.Equal((next, nextRadius), (client.CurrentCenter.Value, client.CurrentRadius.Value));
            Assert.Equal(round + 1, client.Round.Value);
        }

        match.RunUntil(() => client.CurrentRadius.Value == 0, atMost: 45);
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void Players_outside_the_safe_zone_take_damage_every_second_until_they_die()
    {
        using var match = new GameMatch();
        var ring = Ring(match.Server);
        var own = match.Play(0);
        var analytics = match.Server.Run(ServiceLocator.Resolve<ServerAnalyticService>);
        match.Server.Run(analytics.StartMatch);
        match.RunUntil(() => ring.Round.Value == 2, atMost: 120);
        var outside = -Vector3.Normalize(ring.CurrentSafeZonePosition) * (ring.CurrentRadius.Value + 1) + ring.CurrentSafeZonePosition;
        match.Place(own, outside);
        var whole = own.Health.Value + own.Armour.Value;
        match.Run(3.3);
        Assert.Equal(whole - 3 * 5, own.Health.Value + own.Armour.Value, 0.01f);

        match.Place(own, ring.CurrentSafeZonePosition);
        match.Run(3);
        Assert.Equal(whole - 3 * 5, own.Health.Value + own.Armour.Value, 0.01f);

        match.Place(own, outside);
        match.RunUntil(() => !own.IsAlive.Value, atMost: 60);
        Assert.Equal(KillerType.ShrinkingRing, own.KillerData.Value?.KillerType);
        Assert.Equal(AnalyticsAbilityType.ShrinkingRing, match.Server.Run(analytics.EndMatch).PlayerStats.Single().Death.KillerAbilitySourceType);
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void Players_outside_the_map_die()
    {
        using var match = new GameMatch(bots: 1);
        var own = match.Play(0);
        var analytics = match.Server.Run(ServiceLocator.Resolve<ServerAnalyticService>);
        match.Server.Run(analytics.StartMatch);
        match.Run(2);
        Assert.True(own.IsAlive.Value);
        match.Place(own, new(72, 0, 10));
        match.Run(0.5);
        Assert.False(own.IsAlive.Value);
        var death = match.Server.Run(analytics.EndMatch).PlayerStats.Single(player => !player.IsBot).Death;
        Assert.Equal((2, ""), (death.MatchTime, death.KillerId));
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void Bots_rarely_die_outside_the_safe_zone()
    {
        using var match = new GameMatch(clients: 0, bots: 10);
        var ring = Ring(match.Server);
        var deaths = new List<KillerType?>();
        match.Server.Run(() => ServiceLocator.Resolve<MatchSessionModel>().PlayersInMatch.Removed
            .Subscribe(fallen => deaths.Add(fallen.Value.KillerData.Value?.KillerType)));
        match.RunUntil(() => ring.Round.Value == 4, atMost: 360);
        match.Run(19);
        // Players who spawned last were not placed outside the safe zone either.
        Assert.InRange(deaths.Count(killer => killer == KillerType.ShrinkingRing), 0, deaths.Count / 10);
        Assert.Empty(match.Errors);
    }

    private static IShrinkingRing Ring(World world) => world.Run(ServiceLocator.Resolve<IShrinkingRing>);
}
