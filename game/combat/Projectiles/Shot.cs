using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>A projectile as it leaves a weapon or a hand.</summary>
public readonly record struct Shot
{
    /// <summary>
    /// On the server the character itself; on the owner's side its predicted copy, and the projectile is predicted too.
    /// </summary>
    public required AbilitySystemCharacter Caster { get; init; }

    public required IWeaponAbilitySpec Ability { get; init; }

    public required Quaternion Orientation { get; init; }

    /// <summary>The projectile's number within the activation.</summary>
    public int ProjectileIndex { get; init; }

    /// <summary>The tick of the input that fired it, the same on owner and server.</summary>
    public required uint Tick { get; init; }

    public required int TeamId { get; init; }

    public float CriticalChance { get; init; }

    public float CriticalMultiplier { get; init; }

    /// <summary>Where a throw comes down.</summary>
    public Vector3 TargetPosition { get; init; }

    /// <summary>Length of a throw's arc in metres.</summary>
    public float ParabolicDistance { get; init; }
}
