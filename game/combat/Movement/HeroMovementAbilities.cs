using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>A roll that evades shots.</summary>
public sealed class DodgeRollAbilityScriptableObject : MovementAbilityScriptableObject
{
    public override AbilitySpec CreateSpec(AbilitySystemCharacter owner) => new DodgeRollAbilitySpec(this, owner, owner.Level, false);
}

/// <summary>A short burst of speed.</summary>
public sealed class DashAbilityScriptableObject : MovementAbilityScriptableObject
{
    public override AbilitySpec CreateSpec(AbilitySystemCharacter owner) => new DashAbilitySpec(this, owner, owner.Level, false);
}

/// <summary>Charges through other characters until it hits a wall.</summary>
public sealed class ChargeAbilityScriptableObject : MovementAbilityScriptableObject
{
    [Stored]
    public float CharacterHitRadius { get; private set; } = 1;

    public override AbilitySpec CreateSpec(AbilitySystemCharacter owner) => new ChargeAbilitySpec(this, owner, owner.Level, false);
}

/// <summary>Leaps at one opponent and knocks them back.</summary>
public sealed class FlyingKickAbilityScriptableObject : MovementAbilityScriptableObject
{
    /// <summary>Abilities that the hit character runs, such as being knocked back.</summary>
    [Stored]
    public AbstractAbilityScriptableObject[] OnDamageAppliedAbilities { get; private set; } = [];

    [Stored]
    public float CharacterHitRadius { get; private set; } = 1;

    public override AbilitySpec CreateSpec(AbilitySystemCharacter owner) => new FlyingKickAbilitySpec(this, owner, owner.Level, false);
}

/// <summary>Moves a character that was kicked.</summary>
public sealed class KnockBackAbilityScriptableObject : MovementAbilityScriptableObject
{
    [Stored]
    public GameplayEffectScriptableObject[] OnHitEnvironmentGameplayEffects { get; private set; } = [];

    public override AbilitySpec CreateSpec(AbilitySystemCharacter owner) => new KnockBackAbilitySpec(this, owner, owner.Level, false);
}
