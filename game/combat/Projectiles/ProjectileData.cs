using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

public enum ProjectileMovementType
{
    /// <summary>Straight on, up to its range.</summary>
    Linear = 0,

    /// <summary>In an arc to a point on the ground.</summary>
    Parabolic = 1,
}

/// <summary>The settings of a projectile: a bullet, a pellet or a grenade.</summary>
public sealed class ProjectileData : AbstractNetworkedScriptableObject
{
    /// <summary>Applied to each character that the projectile or its explosion hits.</summary>
    public GameplayEffectScriptableObject ProjectileEffect = null!;

    /// <summary>Metres a second.</summary>
    public float Speed;

    /// <summary>Metres. Only for straight projectiles.</summary>
    public float Range;

    public FxStateData? VfxData;
    public Template? NetworkPrefab;
    public ProjectileMovementType MovementType;

    /// <summary>The layers that it hits: characters, walls, closed doors.</summary>
    public int CollisionMask = 1 << 9 | 1 << 11 | 1 << 21;

    /// <summary>Seconds from the landing to the blast; 0 for one that hits on contact.</summary>
    public float DetonationTime;

    /// <summary>Whether a dodge avoids it.</summary>
    [Stored]
    public bool CanBeEvaded { get; private set; } = true;

    /// <summary>Metres above the straight line.</summary>
    [Stored]
    public float ArcHeight { get; private set; }

    public float AreaOfEffectRadius;

    /// <summary>Seconds of flight of a straight projectile.</summary>
    public float Lifetime => Speed == 0 ? 0 : Range / Speed;
}
