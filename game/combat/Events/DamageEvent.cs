using Borvane.Animation;
using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Match;

namespace Borvane.Game.Combat;

/// <summary>A character was hit.</summary>
public sealed class DamageEvent : GameplayEvent<DamageEventContext>
{
    /// <summary>The tags that a character has during a hero's moves. They show which move did the damage.</summary>
    [Stored]
    private GameplayTag dashTag = null!;

    [Stored]
    private GameplayTag chargeTag = null!;

    [Stored]
    private GameplayTag flyingKickTag = null!;

    [Stored]
    private GameplayTag knockBackTag = null!;

    /// <summary>The id of the ability in one of a character's slots; empty without one.</summary>
    public static string GetSourceAbilityId(AbilitySystemCharacter? source, AbilityType abilityType) =>
        source?.Get<PlayerEntity>()?.AbilityManager.GetAbilitySpec(abilityType)?.Value?.Ability.Id.Id ?? "";

    /// <summary>Raises the event with the source of the hit. Hits on dead characters are ignored.</summary>
    public void TriggerDamage(
        float damage,
        float criticalMultiplier,
        AbilitySystemCharacter? target,
        AbilitySystemCharacter? source,
        Component? instigator,
        float armourDamage,
        float healthDamage)
    {
        if (target is not { IsDestroyed: false })
            return;

        if (!target.IsActiveAndEnabled || source is not { IsActiveAndEnabled: true })
        {
            target.Log.Error("Target/Source not spawned or active", target.Object);
            return;
        }

        if (target.Get<PlayerEntity>() is not { IsAlive.Value: true })
            return;

        var context = new DamageEventContext
        {
            Damage = damage,
            CriticalMultiplier = criticalMultiplier,
            Target = target,
            Source = source,
            AbilityId = "",
            ArmourDamage = armourDamage,
            HealthDamage = healthDamage,
        };
        switch (instigator)
        {
            case Projectile projectile:
                context.Data = projectile.ProjectileData;
                context.AbilityId = projectile.AbilityId;
                break;
            case ShrinkingRingSystem ring:
                context.Data = ring.ShrinkingRingData;
                break;
        }

        if (context.Data is null)
            NameMove(ref context, instigator);

        TriggerServer(context);
    }

    /// <summary>
    /// Damage without a projectile comes from a hero's move. Finds it by the tag that the source has during the move.
    /// </summary>
    private void NameMove(ref DamageEventContext context, Component? instigator)
    {
        var tags = context.Source!.GrantedGameplayTags;

        // A character that is knocked into a wall is its own source, and may still be in a move of its own: credit the one that
        // kicked it instead.
        if (tags.Contains(knockBackTag) && context.Source == context.Target && instigator is AbilitySystemCharacter pusher)
        {
            context.Source = pusher;
            context.SourceAction = CharacterFullBodyInMatchAction.KnockBack;
        }
        else
        {
            context.SourceAction = tags.Contains(dashTag) ? CharacterFullBodyInMatchAction.Dash
                : tags.Contains(chargeTag) ? CharacterFullBodyInMatchAction.Charge
                : tags.Contains(flyingKickTag) ? CharacterFullBodyInMatchAction.FlyingKick
                : tags.Contains(knockBackTag) ? CharacterFullBodyInMatchAction.KnockBack
                : CharacterFullBodyInMatchAction.None;
        }

        if (context.SourceAction != CharacterFullBodyInMatchAction.None)
            context.AbilityId = GetSourceAbilityId(context.Source, AbilityType.HeroAbility);
    }
}

/// <summary>One hit: its damage, source, target and weapon or ability.</summary>
public record struct DamageEventContext
{
    /// <summary>Armour and health together, after all multipliers.</summary>
    public float Damage;

    /// <summary>1 for a plain hit.</summary>
    public float CriticalMultiplier;

    public AbilitySystemCharacter? Target;

    /// <summary>The character that is credited with the hit.</summary>
    public AbilitySystemCharacter? Source;

    /// <summary>The projectile's or the ring's asset.</summary>
    public AbstractNetworkedScriptableObject? Data;

    public string AbilityId;
    public float ArmourDamage;
    public float HealthDamage;

    /// <summary>The hero's move that did it.</summary>
    public CharacterFullBodyInMatchAction SourceAction;
}
