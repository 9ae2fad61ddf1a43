using Borvane.Engine;
using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Protocol.Matchmaking;
using WQZ;

namespace Borvane.Tests.Game;

/// <summary>The effects of hits, perks and their triggers on characters that stand still, with the game's real content.</summary>
public sealed class DamageTests : IDisposable
{
    private static readonly Vector3 Here = new(0, 0, -26);
    private readonly GameMatch match = new(clients: 0);

    [Fact]
    public void Damage_reduces_armour_first_and_includes_the_modifiers_of_the_shooter()
    {
        var shooter = Spawn(Here);
        var target = Spawn(Here + Vector3.UnitX * 5);
        match.Run(2);
        match.Server.Run(() =>
        {
            const string Revolver = "pistol_revolver_normal";
            foreach (var (what, instigator, values, armour, expected) in new (string, Component?, string, float, (float, float, float))[]
            {
                ("a plain hit", Fire(shooter, Revolver), "", 30, (30, 20, 1)),
                ("more armour than damage", Fire(shooter, Revolver), "", 80, (50, 0, 1)),
                ("a critical hit", Fire(shooter, Revolver, critical: 1), "", 30, (30, 45, 1.5f)),
                ("a perk that prevents critical hits", Fire(shooter, Revolver, critical: 1), "PerkCriticalChanceMultiplier 0", 0, (0, 50, 1)),
                ("a weapon bonus", Fire(shooter, Revolver), "WeaponBonusMultiplier 1.5", 0, (0, 75, 1)),
                ("just near enough", Fire(shooter, Revolver), "WeaponBonusDistanceTrigger 5, WeaponBonusDistanceMultiplier 2", 0, (0, 100, 1)),
                ("too far away", Fire(shooter, Revolver), "WeaponBonusDistanceTrigger 4.9, WeaponBonusDistanceMultiplier 2", 0, (0, 50, 1)),
                ("a grenade has no weapon bonus", Fire(shooter, "grenade_default", critical: 1), "WeaponBonusMultiplier 2", 0, (0, 75, 1.5f)),
                ("a movement ability has its own bonus", shooter.ServerAbilitySystemCharacter, "AbilityBonusMultiplier 1.5, WeaponBonusMultiplier 2", 0, (0, 75, 1)),
                ("damage without an attacker", null, "AbilityBonusMultiplier 2, WeaponBonusMultiplier 2", 0, (0, 50, 1)),
            })
            {
                Set(target, $"Armour {armour}");
                Set(shooter, values);
                var (hit, modifiers) = Hit(shooter, target, instigator);
                Assert.Equal((what, expected), (what, (hit.ArmourDamage, hit.HealthDamage, hit.CriticalMultiplier)));
                Assert.Equal(
                    [("Health", -hit.HealthDamage), ("Armour", -hit.ArmourDamage)],
                    modifiers.Select(each => (each.Attribute.Name, each.Modifier.Add)));
                Set(shooter, "PerkCriticalChanceMultiplier 1, WeaponBonusMultiplier 1, AbilityBonusMultiplier 1, WeaponBonusDistanceTrigger 0");
            }

            target.ServerAbilitySystemCharacter.ApplyOwn(Asset<GameplayEffectScriptableObject>("spawn_in"));
            var (none, nothing) = Hit(shooter, target, Fire(shooter, Revolver, critical: 1));
            Assert.Equal((0, 1), (none.Damage, none.CriticalMultiplier));
            Assert.Empty(nothing);
        });
        Assert.Empty(match.Errors);
    }

    [Theory]
    [InlineData(100, 105)]
    [InlineData(138, 140)]
    [InlineData(140, 140)]
    [InlineData(0, 0)]
    public void The_vampire_perk_heals_living_characters_by_a_share_of_their_damage_up_to_full_health(float before, float after)
    {
        var shooter = Spawn(Here);
        var target = Spawn(Here + Vector3.UnitX);
        match.Run(2);
        match.Server.Run(() =>
        {
            Set(shooter, $"MaxHealth 140, Health {before}, HealthReturnFromWeaponDamageMultiplier 0.1");
            Hit(shooter, target, Fire(shooter, "pistol_revolver_normal"));
            Assert.Equal(after, shooter.ServerAbilitySystemCharacter.BaseOf(shooter.HealthAttribute), 0.001f);
        });
    }

    [Fact]
    public void Regeneration_stops_at_full_health()
    {
        var character = Spawn(Here);
        match.Run(2);
        match.Server.Run(() =>
        {
            foreach (var (health, magnitude, gained) in new[] { (100, 3, 3), (140, 3, 0), (100, 3, 3), (100, 0, 0), (0, 3, 0) })
            {
                Set(character, $"MaxHealth 140, Health {health}");
                var spec = character.ServerAbilitySystemCharacter.MakeOutgoingSpec(Asset<GameplayEffectScriptableObject>("damage"));
                var modifiers = Asset<GameplayCalculateRegen>("calculate_regen").CalculateModifiers(magnitude, spec);
                Assert.Equal(gained, modifiers.Sum(each => each.Modifier.Add));
                Assert.Equal(gained > 0, character.IsRegenerating.Value);
            }
        });
    }

    [Fact]
    public void Perks_work_from_the_start_or_on_their_trigger_and_only_for_their_owner()
    {
        var withPerks = Spawn(Here, "perk_gunner_low_blow_01", "perk_covert_last_ditch_05", "perk_technician_bloodthirst_01");
        var plain = Spawn(Here + Vector3.UnitX);
        match.Run(2);
        Assert.Equal(Value(plain, "CriticalMultiplier") + 0.1f, Value(withPerks, "CriticalMultiplier"), 0.001f);

        var speed = Value(withPerks, "MovementSpeed");
        var plainSpeed = Value(plain, "MovementSpeed");
        foreach (var (health, factor) in new[] { (0.5f, 1), (0.3f, 1.18f), (0.2f, 1.18f), (0.31f, 1), (0.3f, 1.18f) })
        {
            match.Server.Run(() => Array.ForEach([withPerks, plain], each => Set(each, $"Health {Value(each, "MaxHealth") * health}")));
            match.Run(0.1);
            Assert.Equal(speed * factor, Value(withPerks, "MovementSpeed"), 0.001f);
            Assert.Equal(plainSpeed, Value(plain, "MovementSpeed"));
        }

        var before = Value(withPerks, "Health");
        match.Server.Run(() => Asset<KillEvent>("kill_event").TriggerKillEvent(withPerks.ServerAbilitySystemCharacter, plain.ServerAbilitySystemCharacter));
        match.Run(0.1);
        Assert.Equal(before + 8, Value(withPerks, "Health"), 0.001f);
        match.Server.Run(() => Asset<KillEvent>("kill_event").TriggerKillEvent(plain.ServerAbilitySystemCharacter, withPerks.ServerAbilitySystemCharacter));
        match.Run(0.1);
        Assert.Equal(before + 8, Value(withPerks, "Health"), 0.001f);

        match.Server.Run(() => Set(withPerks, "Health 0"));
        match.Run(0.1);
        match.Server.Run(() => Asset<KillEvent>("kill_event").TriggerKillEvent(withPerks.ServerAbilitySystemCharacter, plain.ServerAbilitySystemCharacter));
        match.Run(0.1);
        Assert.False(withPerks.IsAlive.Value);
        Assert.Empty(match.Errors);
    }

    public void Dispose() => match.Dispose();

    private static void Set(PlayerEntity character, string values)
    {
        foreach (var value in values.Split(", ", StringSplitOptions.RemoveEmptyEntries))
        {
            NetworkedScriptableObjects.Instance!.TryGetAttribute(value.Split(' ')[0], out var attribute);
            character.AttributeComponent.SetAttributeBaseValue(attribute!, float.Parse(value.Split(' ')[1]));
        }
    }

    private PlayerEntity Spawn(Vector3 place, params string[] perks) => match.Server.Run(() =>
    {
        var loadOut = new PlayerLoadOutData { PerksSlotData = { perks.Select(perk => new PerksSlotData { ItemId = $"id_item_{perk}" }) } };
        ServiceLocator.Resolve<BorvanePlayerSpawner>().SpawnBot(0, loadOut);
        var spawned = ServiceLocator.Resolve<MatchSessionModel>().PlayersInMatch[^1];
        spawned.CharacterControl.SetInputSource(CharacterControl.InputSource.None);
        spawned.Object.Position = place;
        return spawned;
    });

    private float Value(PlayerEntity character, string attribute) =>
        match.Server.Run(() => character.ServerAbilitySystemCharacter.CurrentOf(Asset<AttributeScriptableObject>(attribute)));

    private Projectile Fire(PlayerEntity shooter, string ability, float critical = 0)
    {
        var shot = match.Server.Place(new SceneObject("shot")).Add(new Projectile());
        var caster = shooter.ServerAbilitySystemCharacter;
        caster.AbilityPosition = shooter.Position + Vector3.UnitY;
        var fired = new Shot
        {
            Caster = caster,
            Ability = (IWeaponAbilitySpec)Asset<AbstractAbilityScriptableObject>(ability).CreateSpec(caster),
            Orientation = Quaternion.Identity,
            Tick = 1,
            TeamId = 0,
            CriticalChance = critical,
            CriticalMultiplier = 1.5f,
        };
        var rollback = ServiceLocator.Resolve<ICharacterRollbackManager>();
        shot.Initialize(fired, default, ProjectilePredictionType.Server, shooter.Get<ProjectileManager>()!, rollback);
        return shot;
    }

    /// <summary>Returns the event and the modifiers of a hit with 50 damage.</summary>
    private (DamageEventContext Event, IList<GameplayEffectContainer.ModifierContainer> Modifiers) Hit(
        PlayerEntity shooter, PlayerEntity target, Component? instigator)
    {
        var events = new List<DamageEventContext>();
        Asset<DamageEvent>("damage_event").OnServerTrigger += events.Add;
        var spec = shooter.ServerAbilitySystemCharacter.MakeOutgoingSpec(Asset<GameplayEffectScriptableObject>("damage"))
            .SetTarget(target.ServerAbilitySystemCharacter)
            .SetInstigator(instigator);
        var modifiers = Asset<GameplayCalculateDamage>("calculate_damage").CalculateModifiers(50, spec);
        Asset<DamageEvent>("damage_event").OnServerTrigger -= events.Add;
        return (Assert.Single(events), modifiers);
    }

    private T Asset<T>(string id)
        where T : class => match.Server.Assets.Get<T>(id);
}
