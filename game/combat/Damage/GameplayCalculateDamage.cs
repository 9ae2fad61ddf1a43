using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>What a hit costs in armour and health.</summary>
public sealed class GameplayCalculateDamage : GameplayCalculateModifier
{
    [Stored]
    internal AttributeScriptableObject healthAttribute = null!;

    [Stored]
    internal AttributeScriptableObject maxHealthAttribute = null!;

    [Stored]
    internal AttributeScriptableObject armourAttribute = null!;

    /// <summary>Whoever has it takes no damage.</summary>
    [Stored]
    internal GameplayTag invincibleTag = null!;

    [Stored]
    internal DamageEvent damageEvent = null!;

    [Stored]
    internal AttributeScriptableObject weaponBonusMultiplierAttribute = null!;

    [Stored]
    internal AttributeScriptableObject weaponBonusDistanceMultiplierAttribute = null!;

    [Stored]
    internal AttributeScriptableObject weaponBonusDistanceTriggerAttribute = null!;

    [Stored]
    internal AttributeScriptableObject abilityBonusMultiplierAttribute = null!;

    [Stored]
    internal AttributeScriptableObject perkCriticalChanceMultiplierAttribute = null!;

    [Stored]
    internal AttributeScriptableObject healthReturnFromDamageMultiplierAttribute = null!;

    public override IList<GameplayEffectContainer.ModifierContainer> CalculateModifiers(float magnitude, GameplayEffectSpec geSpec) =>
        throw new NotImplementedException();
}
