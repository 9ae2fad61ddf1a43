using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Items;
using Borvane.Game.Match.Maps;

namespace Borvane.Game.Match;

/// <summary>The objects that every match needs besides its map.</summary>
public static class MatchObjects
{
    private const float ProjectileRadius = 0.1f;

    /// <summary>Not spawned over the network: server and clients each simulate their own copies.</summary>
    public static Template Projectile { get; } = new("projectile", projectile => projectile.Add(new Projectile
    {
        ProjectileRadius = ProjectileRadius,
        EvadeProjectileTag = World.Current.Assets.Get<GameplayTag>("Evade"),
    }));

    /// <summary>The templates of all objects that matches spawn and that content refers to.</summary>
    public static IReadOnlyList<Template> Templates { get; } =
        [CharacterTemplates.Character, CharacterTemplates.Spectator, AircraftTemplate.Aircraft, Projectile, .. CollectibleTemplates.All];

    /// <summary>Adds the objects that every match on a map has once.</summary>
    public static void AddTo(Scene scene)
    {
        var assets = scene.World.Assets;
        var rules = AddPlay(scene, scene.Name, new BorvanePlayerSpawner { PlayerSpawnAreaCollection = assets.Get<PlayerSpawnAreaCollection>(scene.Name) });
        rules.Add(new PlayerAliveTracker());
        rules.Add(new PlayerStateReporter());
        scene.Place("last one standing").Add(new RoyaleWinningCondition());
        scene.Place("early end").Add(new EarlyMatchEndCondition { ServerMatchConfig = MatchScenes.FindConfig(scene.World) });
        var field = assets.Get<MapData>(scene.Name).Field;
        AddRing(scene, field);
        AddKillZone(scene, field);
    }

    /// <summary>
    /// Adds the same for training, where nobody wins, the safe zone doesn't shrink, and players can order bots.
    /// </summary>
    public static void AddTraining(Scene scene, string map)
    {
        var assets = scene.World.Assets;
        var rules = AddPlay(scene, map, new GymPlayerSpawner { PlayerSpawnAreaCollection = assets.Get<PlayerSpawnAreaCollection>(map) });
        rules.Add(new InitializeGym());
        rules.Add(new TrainingPartners());
        AddKillZone(scene, assets.Get<MapData>(map).Field);
    }

    /// <summary>
    /// Adds what is needed to fight and to pick things up. The assets with the spawn areas are named after the map.
    /// </summary>
    private static SceneObject AddPlay(Scene scene, string map, BorvanePlayerSpawner spawner)
    {
        var assets = scene.World.Assets;
        var rules = scene.Place("rules");
        rules.Add(new NetworkObject());
        rules.Add(new CharacterRollbackManager());
        rules.Add(new PlayerManager());
        rules.Add(new GameplayEventHandler
        {
            DamageEvent = assets.Get<DamageEvent>("damage_event"),
            NoiseEvent = assets.Get<NoiseEvent>("noise_event"),
            HealEvent = assets.Get<HealEvent>("heal_event"),
            KillEvent = assets.Get<KillEvent>("kill_event"),
            ArmourBreakEvent = assets.Get<ArmourBreakEvent>("armour_break_event"),
        });
        rules.Add(spawner);
        rules.Add(new CollectibleSpawner
        {
            Collection = assets.Get<CollectibleSpawnAreaCollection>(map),
            EmptyCollectible = assets.Get<CollectibleData>("data_collectible_empty"),
            Repository = assets.All<CollectibleData>(),
        });
        return rules;
    }

    /// <summary>Adds the safe zone. Its first circle contains the whole map.</summary>
    private static void AddRing(Scene scene, float field)
    {
        var assets = scene.World.Assets;
        var ring = scene.Place("ring");
        ring.Add(new NetworkObject());
        ring.Add(new ShrinkingRingSystem
        {
            AbilitySystemCharacter = ring.Add(new AbilitySystemCharacter { AttributeComponent = ring.Add(new AttributeComponent()) }),
            ShrinkingSafeZoneConfigList = assets.Get<ShrinkingSafeZoneConfigList>("safe_zone"),
            ShrinkingRingData = assets.Get<ShrinkingRingData>("shrinking_ring"),
            RingBeginningRadius = field / MathF.Sqrt(2),
        });
    }

    /// <summary>Adds kill zones on the four sides of the map, for characters that get over its hedges and cliffs.</summary>
    private static void AddKillZone(Scene scene, float field)
    {
        var beyond = scene.Place("beyond");
        beyond.Add(new NetworkObject());
        beyond.Add(new KillZone());
        var away = field / 2 + 10;
        var length = field + 40;
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(1, 0), (-1, 0), (0, 1), (0, -1)])
            beyond.Add(new BoxShape { Center = new(x * away, 0, z * away), Size = new(x == 0 ? length : 8, 20, z == 0 ? length : 8), IsTrigger = true });
    }
}
