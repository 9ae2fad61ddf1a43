using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Game.Match;

namespace Borvane.Game.Combat;

/// <summary>The hits of a projectile.</summary>
public sealed partial class Projectile
{
    private static readonly WorldLocal<List<Shape>> Reached = new(() => []);

    /// <summary>Finds the shapes that an explosion reaches: those within its radius that no wall protects.</summary>
    public static void GetPlayersWithinArea(Vector3 position, ProjectileData data, List<Shape> into)
    {
        var shapes = World.Current.Shapes;
        into.Clear();
        shapes.Overlap(position, data.AreaOfEffectRadius, data.CollisionMask, into);
        for (var i = into.Count - 1; i >= 0; i--)
        {
            var way = into[i].Object.Position - position;
            if (shapes.Raycast(position, way.Unit(), way.Length(), Layer.Mask.Environment, out _))
                into.RemoveAt(i);
        }
    }

    /// <summary>Applies the projectile to a shape that it touches. Returns None if it flies on.</summary>
    private DespawnReason CheckCollision(Shape shape)
    {
        if (Caster is not { } caster || shape.Object == caster.Object)
            return DespawnReason.None;

        if (!shape.Object.TryGet(out PlayerEntity? target))
            return DespawnReason.HitEnvironment;

        var character = target.AbilitySystemCharacter;
        if (ProjectileData.CanBeEvaded && EvadeProjectileTag is not null && character.GrantedGameplayTags.Contains(EvadeProjectileTag))
        {
            passed.Add(shape.Object);
            CountEvasion(target);
            return DespawnReason.None;
        }

        // Team mates stop a shot but take no damage. Bots share a team id, but hit each other.
        if (target.TeamId.Value == TeamId && TeamId is not (Constants.TEAM_ID_NPC or Constants.TEAM_ID_BOT))
            return DespawnReason.HitTarget;

        // An effect with a duration keeps its own timer on each target, so every target of a blast needs its own copy.
        var effect = life.Effect!.GameplayEffect.GameplayEffect.DurationPolicy == DurationPolicy.Instant
            ? life.Effect
            : caster.MakeOutgoingSpec(life.Effect.GameplayEffect, life.Effect.Level);
        effect.SetSource(caster).SetTarget(character).SetInstigator(this);
        character.ApplyGameplayEffectSpecToSelf(effect);
        return DespawnReason.HitTarget;
    }

    private static void CountEvasion(PlayerEntity target)
    {
        if (ServiceLocator.TryResolve<ServerAnalyticService>(out var analytics))
            analytics.RegisterEvadeProjectileEvent(target);

        if (target.AbilityManager.GetAbilitySpec(AbilityType.HeroAbility)?.Value is DodgeRollAbilitySpec { IsActive.Value: true } roll
            && ServiceLocator.TryResolve<QuestSessionModel>(out var quests))
            quests.UpdateHeroAbilityExecution(target, roll.Ability.Id);
    }

    private void Blast()
    {
        var reached = Reached.Value;
        life.RollbackManager!.Rollback(Seen, Caster!.NetworkObject!);
        try
        {
            GetPlayersWithinArea(Position, ProjectileData, reached);
            foreach (var shape in reached)
                CheckCollision(shape);
        }
        finally
        {
            life.RollbackManager.Return();

            // Otherwise the list would keep the whole match in memory until the next explosion.
            reached.Clear();
        }
    }
}
