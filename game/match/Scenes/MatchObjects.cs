using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Game.Match;

/// <summary>What every match needs beside its map.</summary>
public static class MatchObjects
{
    private const float ProjectileRadius = 0.1f;

    /// <summary>Not spawned by itself: every peer flies its own copies.</summary>
    public static Template Projectile { get; } = new("projectile", projectile => projectile.Add(new Projectile
    {
        ProjectileRadius = ProjectileRadius,
        EvadeProjectileTag = World.Current.Assets.Get<Abilities.GameplayTag>("Evade"),
    }));

    /// <summary>All that content names and matches build.</summary>
    public static IReadOnlyList<Template> Templates { get; } = [CharacterTemplates.Character, CharacterTemplates.Spectator, Projectile];

    /// <summary>Places what a map's matches have once. Its spawn areas bear the map's name.</summary>
    public static void AddTo(Scene scene)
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
        rules.Add(new BorvanePlayerSpawner { PlayerSpawnAreaCollection = assets.Get<PlayerSpawnAreaCollection>(scene.Name) });
        rules.Add(new Skirmish());
    }
}
