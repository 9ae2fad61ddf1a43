using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>Rolls out of the way, under shots.</summary>
public sealed class DodgeRollAbilityScriptableObject : MovementAbilityScriptableObject
{
    public override AbilitySpec CreateSpec(AbilitySystemCharacter owner) => new DodgeRollAbilitySpec(this, owner, owner.Level, false);
}

/// <summary>A short burst of speed.</summary>
public sealed class DashAbilityScriptableObject : MovementAbilityScriptableObject
{
    public override AbilitySpec CreateSpec(AbilitySystemCharacter owner) => new DashAbilitySpec(this, owner, owner.Level, false);
}

/// <summary>Runs through everybody until a wall ends it.</summary>
public sealed class ChargeAbilityScriptableObject : MovementAbilityScriptableObject
{
    [Stored]
    public float CharacterHitRadius { get; private set; } = 1;

    public override AbilitySpec CreateSpec(AbilitySystemCharacter owner) => new ChargeAbilitySpec(this, owner, owner.Level, false);
}

/// <summary>Leaps at one opponent and sends them flying.</summary>
public sealed class FlyingKickAbilityScriptableObject : MovementAbilityScriptableObject
{
    /// <summary>Run by whoever is hit.</summary>
    [Stored]
    public AbstractAbilityScriptableObject[] OnDamageAppliedAbilities { get; private set; } = [];

    [Stored]
    public float CharacterHitRadius { get; private set; } = 1;

    public override AbilitySpec CreateSpec(AbilitySystemCharacter owner) => new FlyingKickAbilitySpec(this, owner, owner.Level, false);
}

/// <summary>What somebody does who is kicked.</summary>
public sealed class KnockBackAbilityScriptableObject : MovementAbilityScriptableObject
{
    [Stored]
    public GameplayEffectScriptableObject[] OnHitEnvironmentGameplayEffects { get; private set; } = [];

    public override AbilitySpec CreateSpec(AbilitySystemCharacter owner) => new KnockBackAbilitySpec(this, owner, owner.Level, false);
}
