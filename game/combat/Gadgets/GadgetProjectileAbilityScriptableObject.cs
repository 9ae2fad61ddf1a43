using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>A gadget that is thrown.</summary>
public sealed class GadgetProjectileAbilityScriptableObject : GadgetAbilityScriptableObject
{
    [Stored]
    private ProjectileData projectileData = null!;

    /// <summary>Seconds from the throw to the moment when it leaves the hand.</summary>
    [Stored]
    private float normalizedProjectileSpawnDelay;

    /// <summary>Seconds that the throw takes in all.</summary>
    [Stored]
    private float throwingAnimationDuration = 1;

    /// <summary>Metres.</summary>
    [Stored]
    private float minCastDistance;

    [Stored]
    private float maxCastDistance;

    public ProjectileData ProjectileData => projectileData;

    public float NormalizedProjectileSpawnDelay => normalizedProjectileSpawnDelay;

    public float ThrowingAnimationDuration => throwingAnimationDuration;

    public float MinCastDistance => minCastDistance;

    public float MaxCastDistance => maxCastDistance;

    public override AbilitySpec CreateSpec(AbilitySystemCharacter owner) => new GadgetProjectileAbilitySpec(this, owner, 0, false);
}
