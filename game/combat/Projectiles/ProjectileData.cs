using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

public enum ProjectileMovementType
{
    /// <summary>Straight on, up to its range.</summary>
    Linear = 0,

    /// <summary>In an arc to a point on the ground.</summary>
    Parabolic = 1,
}

/// <summary>What flies: a bullet, a pellet, a grenade.</summary>
public sealed class ProjectileData : AbstractNetworkedScriptableObject
{
    /// <summary>Applied to whomever it hits or its blast reaches.</summary>
    public GameplayEffectScriptableObject ProjectileEffect = null!;

    /// <summary>Metres a second.</summary>
    public float Speed;

    /// <summary>Metres; for straight ones.</summary>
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

    /// <summary>Seconds that a straight one flies.</summary>
    public float Lifetime => Speed == 0 ? 0 : Range / Speed;
}
