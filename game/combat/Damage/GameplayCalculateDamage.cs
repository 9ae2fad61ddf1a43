using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>Calculates the armour and health that a hit costs, from the attributes of shooter and target.</summary>
public sealed class GameplayCalculateDamage : GameplayCalculateModifier
{
    private readonly List<GameplayEffectContainer.ModifierContainer> emptyList = [];

    [Stored]
    private AttributeScriptableObject healthAttribute = null!;

    [Stored]
    private AttributeScriptableObject maxHealthAttribute = null!;

    [Stored]
    private AttributeScriptableObject armourAttribute = null!;

    /// <summary>Characters with this tag take no damage.</summary>
    [Stored]
    private GameplayTag invincibleTag = null!;

    [Stored]
    private DamageEvent damageEvent = null!;

    [Stored]
    private AttributeScriptableObject weaponBonusMultiplierAttribute = null!;

    [Stored]
    private AttributeScriptableObject weaponBonusDistanceMultiplierAttribute = null!;

    [Stored]
    private AttributeScriptableObject weaponBonusDistanceTriggerAttribute = null!;

    [Stored]
    private AttributeScriptableObject abilityBonusMultiplierAttribute = null!;

    [Stored]
    private AttributeScriptableObject perkCriticalChanceMultiplierAttribute = null!;

    [Stored]
    private AttributeScriptableObject healthReturnFromDamageMultiplierAttribute = null!;

    public override IList<GameplayEffectContainer.ModifierContainer> CalculateModifiers(float magnitude, GameplayEffectSpec geSpec)
    {
        var source = geSpec.Source;
        var target = geSpec.Target;
        if (target is not null && target.GrantedGameplayTags.Contains(invincibleTag))
        {
            damageEvent.TriggerDamage(0, 1, target, source, geSpec.Instigator, 0, 0);
            return emptyList;
        }

        var critChance = 0f;
        var critMultiplier = 1f;
        var healMultiplier = 0f;
        if (geSpec.Instigator is Projectile projectile)
        {
            critChance = projectile.CriticalChance;
            critMultiplier = projectile.CriticalMultiplier;
            CalculateWeaponBonus(source, target, projectile, ref magnitude, ref healMultiplier);
        }
        else if (geSpec.Instigator is AbilitySystemCharacter character)
        {
            magnitude *= character.CurrentOf(abilityBonusMultiplierAttribute);
        }

        if (source is not null)
            critChance *= source.CurrentOf(perkCriticalChanceMultiplierAttribute);

        var isCritical = World.Current.Random.Range(0f, 1f) <= critChance;
        if (isCritical)
            magnitude *= critMultiplier;

        var armourDamage = MathF.Min(target?.CurrentOf(armourAttribute) ?? 0, magnitude);
        var healthDamage = magnitude - armourDamage;
        if (healMultiplier > 0 && source is not null)
            ReturnHealth(source, magnitude * healMultiplier);

        damageEvent.TriggerDamage(magnitude, isCritical ? critMultiplier : 1, target, source, geSpec.Instigator, armourDamage, healthDamage);
        return [new(healthAttribute, new(-healthDamage, 0, 0)), new(armourAttribute, new(-armourDamage, 0, 0))];
    }

    /// <summary>Applies the shooter's bonuses to weapon damage. Thrown gadgets get none.</summary>
    private void CalculateWeaponBonus(
        AbilitySystemCharacter? source, AbilitySystemCharacter? target, Projectile projectile, ref float magnitude, ref float healMultiplier)
    {
        if (source is null
            || target is null
            || !ServiceLocator.Resolve<IAbilityRepository>().TryGetValue(projectile.AbilityId, out var ability)
            || ability is GadgetAbilityScriptableObject)
            return;

        var near = source.CurrentOf(weaponBonusDistanceTriggerAttribute);
        if (near > 0 && Vector3.DistanceSquared(projectile.CasterPosition, target.Position) <= near * near)
            magnitude *= source.CurrentOf(weaponBonusDistanceMultiplierAttribute);

        magnitude *= source.CurrentOf(weaponBonusMultiplierAttribute);
        healMultiplier = source.CurrentOf(healthReturnFromDamageMultiplierAttribute);
    }

    /// <summary>Heals the shooter for its hit, unless it has died since the shot: that would revive it.</summary>
    private void ReturnHealth(AbilitySystemCharacter source, float amount)
    {
        if (source.CurrentOf(healthAttribute) <= 0)
            return;

        var health = source.BaseOf(healthAttribute);
        var gained = MathF.Min(amount, source.BaseOf(maxHealthAttribute) - health);
        if (gained > 0)
            source.AttributeComponent.SetAttributeBaseValue(healthAttribute, health + gained);
    }
}
