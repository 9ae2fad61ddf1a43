using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>A gadget that is thrown.</summary>
public sealed class GadgetProjectileAbilityScriptableObject : GadgetAbilityScriptableObject
{
    [Stored]
    public ProjectileData ProjectileData { get; private set; } = null!;

    /// <summary>Seconds from the throw to the moment when it leaves the hand.</summary>
    [Stored]
    public float NormalizedProjectileSpawnDelay { get; private set; }

    /// <summary>Seconds that the throw takes in all.</summary>
    [Stored]
    public float ThrowingAnimationDuration { get; private set; } = 1;

    /// <summary>Metres.</summary>
    [Stored]
    public float MinCastDistance { get; private set; }

    [Stored]
    public float MaxCastDistance { get; private set; }

    public override AbilitySpec CreateSpec(AbilitySystemCharacter owner) => new GadgetProjectileAbilitySpec(this, owner, 0, false);
}
