using Borvane.Engine;
using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Network;
using Borvane.Protocol.Matchmaking;
using WQZ;

namespace Borvane.Tests.Game;

public sealed class MovementAbilityTests : IDisposable
{
    // Open ground in the middle of the village.
    private static readonly Vector3 Here = new(0, 0, -26);

    private readonly GameMatch match = new(clients: 2, new LinkConditions(RoundTrip: 150, Loss: 0.05));

    public void Dispose() => match.Dispose();

    [Theory]
    [InlineData("dodge_roll", 4, 7)]
    [InlineData("dash", 4, 7)]
    [InlineData("charge", 8, 13)]
    [InlineData("flying_kick", 5, 9)]
    public void A_move_starts_at_once_and_ends_at_the_server_s_position(string ability, float least, float most)
    {
        var hero = Join(0, ability);
        match.Place(hero, Here);
        match.Run(14);
        var corrections = 0f;
        hero.Get<OwnerSmoothing>()!.WasCorrected += metres => corrections = MathF.Max(corrections, metres);

        Cast(hero, Vector2.UnitX);
        match.Run(0.1);
        Assert.True(hero.Position.X > Here.X + 0.3f, $"{hero.Position}");

        match.Run(2);
        Assert.InRange(hero.Position.X - Here.X, least, most);
        Assert.True(Vector3.Distance(hero.Position, match.OnServer(hero).Position) < 0.02f, $"{hero.Position} {match.OnServer(hero).Position}");
        Assert.InRange(corrections, 0, 0.2f);
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void A_kick_ends_at_its_target_and_pushes_it_away()
    {
        var kicker = Join(0, "flying_kick");
        var target = Join(1, "dash");
        match.Place(kicker, Here);
        match.Place(target, Here + new Vector3(4, 0, 0));
        match.Run(14);
        var before = target.Health.Value + target.Armour.Value;

        Cast(kicker, Vector2.UnitX);
        match.Run(2);
        Assert.InRange(kicker.Position.X - Here.X, 2, 4);
        Assert.True(target.Position.X - Here.X > 5.5f, $"{target.Position}");
        Assert.True(Vector3.Distance(target.Position, match.OnServer(target).Position) < 0.02f);
        Assert.True(target.Health.Value + target.Armour.Value < before - 20);
        Assert.Empty(match.Errors);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_kick_into_a_wall_does_extra_damage_that_is_credited_to_the_kicker(bool dashes)
    {
        var kicker = Join(0, "flying_kick");
        var target = Join(1, "dash");
        var wall = FindWall();
        match.Place(kicker, wall - new Vector3(5, 0, 0));
        match.Place(target, wall - new Vector3(1.5f, 0, 0));
        match.Run(14);
        var hits = new List<(float, PlayerEntity?, string)>();
        match.Server.Assets.Get<DamageEvent>("damage_event").OnServerTrigger += hit => hits.Add((hit.Damage, hit.Source?.Get<PlayerEntity>(), hit.AbilityId));

        Cast(kicker, Vector2.UnitX);
        if (dashes)
        {
            match.Run(0.15);
            Cast(target, Vector2.UnitY);
        }

        match.Run(2);
        Assert.Equal([(35, match.OnServer(kicker), "flying_kick"), (15, match.OnServer(kicker), "flying_kick")], hits);
    }

    [Fact]
    public void A_kick_cancels_a_reload_also_on_the_target_s_client()
    {
        var kicker = Join(0, "flying_kick");
        var target = Join(1, "dash");
        match.Place(kicker, Here);
        match.Place(target, Here + new Vector3(4, 0, 0));
        match.Run(14);
        var body = match.OnServer(target);
        target.PlayerInput.Set(Vector2.Zero, Here, CharacterActions.None);
        match.Server.Run(() => body.SetAttributeValue(body.AmmoAttribute, 0));
        match.Run(0.5);
        target.PlayerInput.Set(Vector2.Zero, Here, CharacterActions.Reload);
        match.Run(0.1);
        target.PlayerInput.Set(Vector2.Zero, Here, CharacterActions.None);
        Cast(kicker, Vector2.UnitX);
        match.RunUntil(() => target.IsKnockedBack.Value);
        match.Run(0.2);

        Assert.True(target.WeaponManager.ShouldReload.Value);
        for (var end = match.Time + 2; match.Time < end; match.Step())
            Assert.Equal(0, target.CurrentAmmo.Value);
    }

    [Theory]
    [InlineData("flying_kick")]
    [InlineData("charge")]
    public void Abilities_do_not_hit_through_walls(string ability)
    {
        var hero = Join(0, ability);
        var target = Join(1, "dash");
        foreach (var world in match.Clients.Append(match.Server))
        {
            world.Run(() => world.Place(new SceneObject("wall") { Layer = Layer.Environment, Position = Here + Vector3.UnitX * 4 })
                .Add(new BoxShape { Size = new(0.26f, 3, 6) }));
        }

        match.Place(hero, Here);
        match.Place(target, Here + new Vector3(4.55f, 0, 0));
        match.Run(14);
        var before = target.Health.Value + target.Armour.Value;
        Cast(hero, Vector2.UnitX);
        match.Run(1);

        Assert.InRange(hero.Position.X - Here.X, 3, 4);
        Assert.Equal(before, target.Health.Value + target.Armour.Value);
    }

    [Fact]
    public void A_hero_killed_during_a_charge_stops_and_hurts_nobody()
    {
        var hero = Join(0, "charge");
        var target = Join(1, "dash");
        match.Place(hero, Here);
        match.Place(target, Here + new Vector3(7, 0, 0));
        match.Run(14);
        var before = target.Health.Value + target.Armour.Value;
        Cast(hero, Vector2.UnitX);
        var body = match.OnServer(hero);
        match.RunUntil(() => body.Position.X > Here.X + 1);
        match.Server.Run(body.ServerCmdKillSelf);
        match.Run(1.5);

        Assert.InRange(body.Position.X - Here.X, 1, 2);
        Assert.True(Vector3.Distance(hero.Position, body.Position) < 0.02f, $"{hero.Position} {body.Position}");
        Assert.Equal(before, target.Health.Value + target.Armour.Value);
    }

    [Fact]
    public void All_dashes_of_a_series_recharge_together()
    {
        var hero = Join(0, "dash");
        match.Place(hero, Here);
        match.Run(14);
        var dash = Assert.IsType<DashAbilitySpec>(hero.AbilityManager.GetAbilitySpec(AbilityType.HeroAbility)!.Value);

        Cast(hero, Vector2.UnitX);
        match.Run(0.5);
        Assert.Equal(1, dash.CurrentCountersLeft.Value);
        Assert.Equal(0, dash.CheckCooldown().TimeRemaining);
        var between = hero.Position.X;

        Cast(hero, Vector2.UnitX);
        match.Run(0.5);
        Assert.True(hero.Position.X > between + 3);
        Assert.Equal(2, dash.CurrentCountersLeft.Value);
        var whole = dash.Ability.Cooldown!.GameplayEffect.DurationMultiplier;
        Assert.InRange(dash.CheckCooldown().TimeRemaining, whole - 1, whole);

        // The ability is not ready again.
        between = hero.Position.X;
        Cast(hero, Vector2.UnitX);
        match.Run(0.5);
        Assert.InRange(hero.Position.X - between, 0, 1);
    }

    [Fact]
    public void A_dash_that_the_server_refuses_costs_no_charge()
    {
        var hero = Join(0, "dash");
        match.Place(hero, Here);
        match.Run(14);
        var dash = (DashAbilitySpec)hero.AbilityManager.GetAbilitySpec(AbilityType.HeroAbility)!.Value!;

        // The server blocks the dash, but the owner's client has not received that yet.
        match.Server.Run(() => match.OnServer(hero).ServerAbilitySystemCharacter.ApplyOwn(
            match.Server.Assets.Get<DodgeRollAbilityScriptableObject>("dodge_roll").OnCastGameplayEffect));
        Cast(hero, Vector2.UnitX);
        match.Run(0.3);
        Assert.Equal(1, dash.CurrentCountersLeft.Value);

        match.Run(0.7);
        Assert.Equal(2, dash.CurrentCountersLeft.Value);
    }

    [Fact]
    public void Both_dashes_recharge_even_if_the_server_s_confirmation_is_late()
    {
        var isStalled = false;
        var client = match.AddClient();
        client.Run(() =>
        {
            var transports = ServiceLocator.Resolve<TransportSet>();
            var straight = transports.Datagram;
            transports.Datagram = () => new StallingTransport(straight(), () => isStalled);
        });
        match.RunUntil(() => client.Run(() => ServiceLocator.TryResolve<PlayerManager>(out _)));
        var hero = Join(2, "dash");
        match.Place(hero, Here);
        match.Run(14);
        var dash = (DashAbilitySpec)hero.AbilityManager.GetAbilitySpec(AbilityType.HeroAbility)!.Value!;
        Cast(hero, Vector2.UnitX);
        match.Run(1);
        isStalled = true;
        Cast(hero, -Vector2.UnitX);
        match.Run(1);
        isStalled = false;
        match.Run(2);

        Assert.Equal(2, dash.CurrentCountersLeft.Value);
    }

    [Theory]
    [InlineData("charge", 0.2)]
    [InlineData("dash", 1)]
    public void Leaving_during_a_move_does_not_affect_the_next_owner_of_the_pooled_character(string ability, double seconds)
    {
        var hero = Join(0, ability);
        var body = match.OnServer(hero);
        match.Place(hero, Here);
        match.Run(14);
        Cast(hero, Vector2.UnitX);
        match.Run(seconds);
        var spec = match.Server.Run(() => (MovementAbilitySpec)body.AbilityManager.GetAbilitySpec(AbilityType.HeroAbility)!.Value!);
        Assert.True(spec.FirstCharge.Value);

        match.Server.Run(() => NetworkManager.Instance!.Objects.Despawn(body.Object));
        match.Run(0.5);
        Assert.Same(body, match.OnServer(Join(0, "dodge_roll")));
        foreach (var character in new[] { body, match.Clients[0].Run(() => ServiceLocator.Resolve<PlayerManager>().PlayerEntity.Value!) })
            Assert.Equal(Layer.Character, character.Object.Layer);

        var cooldown = spec.CheckCooldown().TimeRemaining;
        match.Run(4);
        Assert.True(spec.CheckCooldown().TimeRemaining < cooldown);
        Assert.Empty(match.Errors);
    }

    /// <summary>Finds a place on open ground with a wall to the east that is at least a metre wide.</summary>
    private Vector3 FindWall()
    {
        for (var z = -50f; ; z++)
        {
            for (var x = -50f; x < 50; x++)
            {
                var (left, right) = (DistanceFrom(x, z + 0.5f), DistanceFrom(x, z - 0.5f));
                if (left is > 7 and < 9 && MathF.Abs(left - right) < 0.01f && DistanceFrom(x, z) > 7)
                    return new(x + left, 0, z);
            }
        }
    }

    private float DistanceFrom(float x, float z) =>
        match.Server.Shapes.Raycast(new(x, 0.5f, z), Vector3.UnitX, 9, Layer.Mask.Environment, out var hit) ? hit.Distance : 9;

    private void Cast(PlayerEntity hero, Vector2 direction)
    {
        var ahead = hero.Position + new Vector3(direction.X, 0, direction.Y) * 10;
        hero.PlayerInput.Set(direction, ahead, CharacterActions.HeroAbility);
        match.Run(0.05);
        hero.PlayerInput.Set(Vector2.Zero, ahead, CharacterActions.None);
    }

    private PlayerEntity Join(int client, string heroAbility)
    {
        match.Server.Run(() =>
        {
            AttributeValue[]? values = null;
            var items = ServiceLocator.Resolve<IItemRepository>();
            var hero = items.Values.OfType<CharacterItemData>().First(item => !item.IsWip);
            var stats = hero.GetCharacterDynamicData(ref values);
            stats.HeroAbilityId = heroAbility;
            ServiceLocator.Resolve<BorvanePlayerSpawner>().SpawnPlayer(
                new PlayerLoadOutData { CharacterItemId = hero.ItemId.Id, CharacterDynamicData = stats, PlayerName = heroAbility },
                NetworkManager.Instance!.Server.Clients[client],
                $"{client}");
        });
        PlayerEntity? own = null;
        match.RunUntil(() => (own = match.Clients[client].Run(() => ServiceLocator.Resolve<PlayerManager>().PlayerEntity.Value)) is not null);
        return own!;
    }
}
