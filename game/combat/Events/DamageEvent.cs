using Borvane.Animation;
using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>Somebody was hit.</summary>
public sealed class DamageEvent : GameplayEvent<DamageEventContext>
{
    /// <summary>The tags of characters in the middle of a move, by which the move that did the damage is known.</summary>
    [Stored]
    internal GameplayTag dashTag = null!;

    [Stored]
    internal GameplayTag chargeTag = null!;

    [Stored]
    internal GameplayTag flyingKickTag = null!;

    [Stored]
    internal GameplayTag knockBackTag = null!;
}

/// <summary>One hit: how much, by whom, on whom, with what.</summary>
public record struct DamageEventContext
{
    /// <summary>Everything together, after all multipliers.</summary>
    public float Damage;

    /// <summary>1 for a plain hit.</summary>
    public float CriticalMultiplier;

    public AbilitySystemCharacter? Target;

    /// <summary>Who is credited with it.</summary>
    public AbilitySystemCharacter? Source;

    /// <summary>The projectile's or the ring's asset.</summary>
    public AbstractNetworkedScriptableObject? Data;

    public string AbilityId;
    public float ArmourDamage;
    public float HealthDamage;

    /// <summary>The hero's move that did it.</summary>
    public CharacterFullBodyInMatchAction SourceAction;
}
