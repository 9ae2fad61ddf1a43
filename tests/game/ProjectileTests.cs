using Borvane.Engine;
using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Protocol.Matchmaking;
using WQZ;

namespace Borvane.Tests.Game;

/// <summary>Whom a shot hits that is fired to the east at two who stand one behind the other, and who hears of it.</summary>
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
        (shooter, second) = (Spawn(Here), Spawn(Here + Vector3.UnitX * 8));
        first.Object.Position = Here + Vector3.UnitX * 4;
        match.Run(3);
    }

    public void Dispose() => match.Dispose();

    [Fact]
    public void A_shot_ends_at_the_first_thing_that_does_not_let_it_through()
    {
        Assert.Equal((true, false), Fire());
        Assert.Equal((false, false), Fire(team: first.TeamId.Value));
        Assert.Equal((true, false), Fire("shotgun_sawedoff_normal"));

        match.Server.Run(() => first.ServerAbilitySystemCharacter.ApplyOwn(match.Server.Assets.Get<DodgeRollAbilityScriptableObject>("dodge_roll").OnCastGameplayEffect));
        Assert.Equal((false, true), Fire());
        match.Run(1);
        first.Object.Position = Here + Vector3.UnitZ * 4;
        match.Run(0.5);
        Assert.Equal((false, false), Fire("shotgun_sawedoff_normal"));

        var wall = match.Server.Run(() => match.Server.Place(new SceneObject("wall") { Layer = Layer.Environment }));
        match.Server.Run(() => wall.Add(new BoxShape { Size = new(0.1f, 3, 3) }));
        foreach (var before in new[] { 3, 0.4f })
        {
            wall.Position = Here + Vector3.UnitX * before;
            Assert.Equal((false, false), Fire());
        }

        Assert.Equal(0, shooter.Get<ProjectileManager>()!.Count);
        Assert.Empty(match.Troubles);
    }

    [Fact]
    public void Players_hear_of_equal_hits_together_and_of_equal_heals_once()
    {
        var (client, heard) = (match.Clients[0], new List<string>());
        client.Assets.Get<DamageEvent>("damage_event").OnClientTrigger += hit => heard.Add($"{hit.Damage} by {hit.AbilityId}");
        client.Assets.Get<HealEvent>("heal_event").OnClientTrigger += heal => heard.Add($"+{heal.HealValue}");
        match.Server.Run(() =>
        {
            var (source, target) = (shooter.ServerAbilitySystemCharacter, second.ServerAbilitySystemCharacter);
            foreach (var damage in new[] { 5, 7, 5, 5 })
                match.Server.Assets.Get<DamageEvent>("damage_event").TriggerDamage(damage, 1, target, source, null, 0, damage);

            match.Server.Assets.Get<HealEvent>("heal_event").TriggerHealEvent(target, 9);
            match.Server.Assets.Get<HealEvent>("heal_event").TriggerHealEvent(target, 9);
        });
        match.Run(0.2);

        Assert.Equal(["5 by ", "5 by ", "5 by ", "7 by ", "+9"], heard);
    }

    private PlayerEntity Spawn(Vector3 place) => match.Server.Run(() =>
    {
        ServiceLocator.Resolve<BorvanePlayerSpawner>().SpawnBot(0, new PlayerLoadOutData());
        var spawned = ServiceLocator.Resolve<MatchSessionModel>().PlayersInMatch[^1];
        spawned.CharacterControl.SetInputSource(CharacterControl.InputSource.None);
        spawned.Object.Position = place;
        return spawned;
    });

    /// <summary>Whether the first and the second are hurt.</summary>
    private (bool First, bool Second) Fire(string weapon = "pistol_revolver_normal", int team = Constants.TEAM_ID_BOT)
    {
        var before = (Condition(first), Condition(second));
        match.Server.Run(() =>
        {
            var caster = shooter.ServerAbilitySystemCharacter;
            caster.AbilityPosition = Here + new Vector3(0.5f, 1.1f, 0);
            shooter.Get<ProjectileManager>()!.SpawnProjectile(new()
            {
                Caster = caster,
                Ability = (IWeaponAbilitySpec)match.Server.Assets.Get<WeaponAbilityScriptableObject>(weapon).CreateSpec(caster),
                Orientation = Rotations.Look(Vector3.UnitX),
                Tick = tick++,
                TeamId = team,
            });
        });
        match.Run(0.5);
        return (Condition(first) < before.Item1, Condition(second) < before.Item2);
    }

    private static float Condition(PlayerEntity character) => character.Health.Value + character.Armour.Value;
}
