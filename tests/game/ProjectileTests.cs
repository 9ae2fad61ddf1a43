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

/// <summary>
/// Fires shots to the east at two characters, one behind the other. Checks which of them are hit, and who is notified.
/// </summary>
public sealed class ProjectileTests : IDisposable
{
    private static readonly Vector3 Here = new(0, 0, -26);

    private readonly GameMatch match = new();
    private readonly PlayerEntity shooter;
    private readonly PlayerEntity first;
    private readonly PlayerEntity second;
    private uint tick = 1;

    public ProjectileTests()
    {
        first = match.OnServer(match.Play(0));
        shooter = Spawn(Here);
        second = Spawn(Here + Vector3.UnitX * 8);
        first.Object.Position = Here + Vector3.UnitX * 4;
        match.Run(3);
    }

    public void Dispose() => match.Dispose();

    [Fact]
    public void A_shot_ends_at_the_first_obstacle()
    {
        Assert.Equal((true, false), Fire());
        Assert.Equal((false, false), Fire(team: first.TeamId.Value));
        Assert.Equal((true, false), Fire("shotgun_sawedoff_normal"));

        var roll = match.Server.Assets.Get<DodgeRollAbilityScriptableObject>("dodge_roll");
        match.Server.Run(() => first.ServerAbilitySystemCharacter.ApplyOwn(roll.OnCastGameplayEffect));
        Assert.Equal((false, true), Fire());
        match.Run(1);
        first.Object.Position = Here + Vector3.UnitZ * 4;
        match.Run(0.5);
        Assert.Equal((false, false), Fire("shotgun_sawedoff_normal"));

        var wall = Wall(Here, Layer.Environment);
        foreach (var before in new[] { 3, 0.4f })
        {
            wall.Position = Here + Vector3.UnitX * before;
            Assert.Equal((false, false), Fire());
        }

        Assert.Equal(0, shooter.Get<ProjectileManager>()!.Count);
        match.Server.Run(() =>
        {
            var template = Aim("pistol_revolver_normal").Ability.ProjectileData.NetworkPrefab!;
            var flownBefore = NetworkManager.Instance!.Pool.Retrieve(template, asServer: true).Get<Projectile>()!;
            Assert.Empty(flownBefore.Subscriptions);
        });
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void Dead_characters_do_not_stop_shots()
    {
        match.Server.Run(first.ServerCmdKillSelf);
        match.Run(0.5);

        Assert.Equal((false, true), Fire());
    }

    [Fact]
    public void A_shot_passes_through_two_dodging_characters_without_losing_range()
    {
        var last = Spawn(Here + Vector3.UnitX * 7);
        first.Object.Position = Here + Vector3.UnitX * 3;
        second.Object.Position = Here + Vector3.UnitX * 3.2f;
        match.Run(3);
        var before = HealthAndArmour(last);
        match.Server.Run(() =>
        {
            foreach (var dodging in new[] { first, second })
                dodging.ServerAbilitySystemCharacter.ApplyOwn(match.Server.Assets.Get<DodgeRollAbilityScriptableObject>("dodge_roll").OnCastGameplayEffect);

            shooter.Get<ProjectileManager>()!.SpawnProjectile(Aim("pistol_revolver_normal"));
        });
        match.Run(0.2);

        Assert.True(HealthAndArmour(last) < before);
    }

    [Fact]
    public void Equal_hits_are_sent_together_and_equal_heals_once()
    {
        var client = match.Clients[0];
        var received = new List<string>();
        client.Assets.Get<DamageEvent>("damage_event").OnClientTrigger += hit => received.Add($"{hit.Damage} by {hit.AbilityId}");
        client.Assets.Get<HealEvent>("heal_event").OnClientTrigger += heal => received.Add($"+{heal.HealValue}");
        match.Server.Run(() =>
        {
            var source = shooter.ServerAbilitySystemCharacter;
            var target = second.ServerAbilitySystemCharacter;
            foreach (var damage in new[] { 5, 7, 5, 5 })
                match.Server.Assets.Get<DamageEvent>("damage_event").TriggerDamage(damage, 1, target, source, null, 0, damage);

            match.Server.Assets.Get<HealEvent>("heal_event").TriggerHealEvent(target, 9);
            match.Server.Assets.Get<HealEvent>("heal_event").TriggerHealEvent(target, 9);
        });
        match.Run(0.2);

        Assert.Equal(["5 by ", "5 by ", "5 by ", "7 by ", "+9"], received);
    }

    [Fact]
    public void A_kill_does_not_count_for_the_next_owner_of_the_shooter_s_pooled_character()
    {
        match.Server.Run(() =>
        {
            match.Server.Assets.Get<DamageEvent>("damage_event")
                .TriggerDamage(5, 1, first.ServerAbilitySystemCharacter, shooter.ServerAbilitySystemCharacter, null, 0, 5);
            NetworkManager.Instance!.Objects.Despawn(shooter.Object);
        });
        match.Run(0.2);
        var reused = Spawn(Here);
        Assert.Same(shooter, reused);
        match.Server.Run(first.ServerCmdKillSelf);
        match.Run(0.2);

        Assert.False(first.IsAlive.Value);
        Assert.Equal((0, null), (reused.KillCount.Value, first.KillerEntity));
    }

    [Fact]
    public void The_effects_of_a_blast_last_equally_long_on_all_targets()
    {
        first.Object.Position = second.Object.Position + Vector3.UnitZ;
        match.Run(0.5);
        match.Server.Run(() =>
        {
            var grenade = Aim("grenade_default");
            grenade.Ability.ProjectileData.ProjectileEffect = match.Server.Assets.Get<GameplayEffectScriptableObject>("stunned");
            shooter.Get<ProjectileManager>()!.SpawnProjectile(grenade with { TargetPosition = second.Object.Position, ParabolicDistance = 8 });
        });
        match.RunUntil(() => first.IsStunned.Value);

        match.Run(0.8);
        Assert.Equal((true, true), (first.IsStunned.Value, second.IsStunned.Value));
        match.Run(0.4);
        Assert.Equal((false, false), (first.IsStunned.Value, second.IsStunned.Value));
    }

    [Theory]
    [InlineData(Layer.Default, true)]
    [InlineData(Layer.Environment, false)]
    public void A_blast_only_hits_characters_in_its_line_of_sight(int wallLayer, bool isHurt)
    {
        Wall(Here + Vector3.UnitX * 9, wallLayer);
        var before = HealthAndArmour(second);
        match.Server.Run(() => shooter.Get<ProjectileManager>()!.SpawnProjectile(
            Aim("grenade_default") with { TargetPosition = Here + Vector3.UnitX * 10, ParabolicDistance = 12 }));
        match.Run(3);

        Assert.Equal(isHurt, HealthAndArmour(second) < before);
        Assert.Equal(0, shooter.Get<ProjectileManager>()!.Count);
    }

    [Fact]
    public void A_grenade_of_a_dead_thrower_hits_the_characters_near_its_explosion()
    {
        second.Object.Position = Here + Vector3.UnitX * 20;
        match.Run(1);
        var before = HealthAndArmour(second);
        match.Server.Run(() =>
        {
            first.Get<ProjectileManager>()!.SpawnProjectile(
                Aim("grenade_default", first) with { TargetPosition = Here + Vector3.UnitX * 10, ParabolicDistance = 10 });
            first.ServerCmdKillSelf();
        });
        match.Run(1.75);
        second.Object.Position = Here + Vector3.UnitX * 10;
        match.Run(0.4);

        Assert.True(HealthAndArmour(second) < before);
    }

    [Fact]
    public void A_shot_ends_when_its_shooter_leaves_the_match()
    {
        var screen = new Screen();
        match.Clients[0].Run(() => ServiceLocator.Register<IProjectileViews>(screen));
        match.Server.Run(() => shooter.Get<ProjectileManager>()!.SpawnProjectile(Aim("pistol_revolver_normal")));
        match.RunUntil(() => screen.Shown.Count > 0);
        match.Server.Run(() => NetworkManager.Instance!.Objects.Despawn(shooter.Object));
        match.RunUntil(() => screen.Ends.Count > 0);

        Assert.InRange(Vector3.Distance(Here, screen.Ends[0]), 0, 6);
    }

    [Fact]
    public void A_host_sees_every_shot_once_even_if_its_target_is_nearer_than_the_muzzle()
    {
        var screen = new Screen();
        var own = PlayAsHost();
        own.Object.Position = Here - Vector3.UnitX * 2;
        first.Object.Position = Here - Vector3.UnitX;
        match.Server.Run(() =>
        {
            ServiceLocator.Register<IProjectileViews>(screen);
            own.Get<ProjectileManager>()!.SpawnProjectile(Aim("pistol_revolver_normal", own));
            shooter.Get<ProjectileManager>()!.SpawnProjectile(Aim("pistol_revolver_normal"));
        });
        match.Run(0.5);

        Assert.Equal([ProjectilePredictionType.Host, ProjectilePredictionType.NonPredicted], screen.Shown);
        Assert.Equal(2, screen.Ends.Count);
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void Shots_of_a_host_hit_targets_at_their_current_positions()
    {
        var own = PlayAsHost();
        own.Object.Position = Here - Vector3.UnitX * 5;
        second.Object.Position = Here + Vector3.UnitZ * 4;
        match.Run(3);
        var before = HealthAndArmour(second);
        second.Object.Position = Here - Vector3.UnitX * 2;
        match.Server.Run(() => own.Get<ProjectileManager>()!.SpawnProjectile(Aim("pistol_revolver_normal", own)));
        match.Run(0.2);

        Assert.True(HealthAndArmour(second) < before);
    }

    [Theory]
    [InlineData(0.2f, false, 0)]
    [InlineData(0.4f, false, 0.4f)]
    [InlineData(0.4f, true, 0.4f)]
    public void A_predicted_shot_that_started_elsewhere_on_the_server_continues_from_there(float off, bool meetsWall, float expected)
    {
        first.Object.Position = second.Object.Position = Here - Vector3.UnitX * 9;
        match.Run(1);
        var shot = match.Server.Run(() => match.Server.Place(new SceneObject("shot")).Add(new Projectile()));
        match.Server.Run(() => shot.Initialize(
            Aim("pistol_revolver_normal"),
            default,
            ProjectilePredictionType.Predicted,
            shooter.Get<ProjectileManager>()!,
            ServiceLocator.Resolve<ICharacterRollbackManager>()));
        var start = shot.Position;
        match.Run(0.1);
        var flown = shot.Position.X - start.X;
        if (meetsWall)
            Wall(start + Vector3.UnitX * flown / 2, Layer.Environment);

        match.Server.Run(() => shot.Reconcile(start + Vector3.UnitZ * off, Rotations.Look(Vector3.UnitX), shot.ProjectileData));

        Assert.Equal(start.Z + expected, shot.Position.Z, 0.001f);
        Assert.Equal(meetsWall ? MathF.Max(0, flown / 2 - 0.15f - shot.ProjectileData.Speed / 30) : flown, shot.Position.X - start.X, 0.01f);
        match.Run(0.1);
        Assert.Equal(meetsWall ? DespawnReason.HitEnvironment : DespawnReason.None, shot.DespawnReason);
    }

    [Fact]
    public void A_client_can_only_make_noise_with_its_own_character()
    {
        var client = match.Clients[0];
        var received = new List<int>();
        client.Assets.Get<NoiseEvent>("noise_event").OnClientTrigger += noise => received.Add(noise.SourceId);
        foreach (var source in new[] { second.ObjectId, first.ObjectId, -1, first.ObjectId + 65536 })
            client.Run(() => ServiceLocator.Resolve<GameplayEventHandler>().CmdTriggerNoise(new() { SourceId = source, NoiseRange = 20 }));

        match.Run(0.2);

        Assert.Equal([first.ObjectId], received);
        Assert.Empty(match.Errors);
    }

    private SceneObject Wall(Vector3 place, int layer) => match.Server.Run(() =>
        match.Server.Place(new SceneObject("wall") { Layer = layer, Position = place }).Add(new BoxShape { Size = new(0.1f, 3, 3) }).Object);

    /// <summary>Lets the server itself join the match as a player.</summary>
    private PlayerEntity PlayAsHost()
    {
        match.Server.Run(() => NetworkManager.Instance!.Client.Start("server", 7770));
        match.RunUntil(() => match.Server.Run(() => NetworkManager.Instance!.Client.Connection is { IsAuthenticated: true }));
        match.Run(0.5);
        match.Server.Run(() => OpenMatch.SpawnPlayer(NetworkManager.Instance!.Server.Clients[NetworkManager.Instance.Client.ClientId]));
        match.RunUntil(() => match.Server.Run(() => ServiceLocator.Resolve<PlayerManager>().TrackedEntity.Value) is { IsAlive.Value: true });
        return match.Server.Run(() => ServiceLocator.Resolve<PlayerManager>().TrackedEntity.Value!);
    }

    private PlayerEntity Spawn(Vector3 place) => match.Server.Run(() =>
    {
        ServiceLocator.Resolve<BorvanePlayerSpawner>().SpawnBot(0, new PlayerLoadOutData());
        var spawned = ServiceLocator.Resolve<MatchSessionModel>().PlayersInMatch[^1];
        spawned.CharacterControl.SetInputSource(CharacterControl.InputSource.None);
        spawned.Object.Position = place;
        return spawned;
    });

    /// <summary>Fires a shot, and returns whether the first and the second character are hurt.</summary>
    private (bool First, bool Second) Fire(string weapon = "pistol_revolver_normal", int team = Constants.TEAM_ID_BOT)
    {
        var before = (HealthAndArmour(first), HealthAndArmour(second));
        match.Server.Run(() => shooter.Get<ProjectileManager>()!.SpawnProjectile(Aim(weapon) with { TeamId = team }));
        match.Run(0.5);
        return (HealthAndArmour(first) < before.Item1, HealthAndArmour(second) < before.Item2);
    }

    private Shot Aim(string ability, PlayerEntity? by = null)
    {
        var caster = (by ?? shooter).ServerAbilitySystemCharacter;
        caster.AbilityPosition = caster.Position + new Vector3(0.5f, 1.1f, 0);
        return new()
        {
            Caster = caster,
            Ability = (IWeaponAbilitySpec)match.Server.Assets.Get<AbstractAbilityScriptableObject>(ability).CreateSpec(caster),
            Orientation = Rotations.Look(Vector3.UnitX),
            Tick = tick++,
            TeamId = Constants.TEAM_ID_BOT,
        };
    }

    private static float HealthAndArmour(PlayerEntity character) => character.Health.Value + character.Armour.Value;

    private sealed class Screen : IProjectileViews
    {
        public List<ProjectilePredictionType> Shown { get; } = [];

        public List<Vector3> Ends { get; } = [];

        public void Show(Projectile projectile)
        {
            Shown.Add(projectile.Prediction);
            projectile.OnDespawn += (_, place) => Ends.Add(place);
        }
    }
}
