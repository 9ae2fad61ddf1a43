namespace Borvane.Game.Combat;

/// <summary>
/// Identifies a projectile on every peer by its number within the activation, its caster's object, the ability that fired it and
/// the tick of the shot.
/// </summary>
public readonly record struct ProjectileId(int Index, int OwnerId, int PrefabId, uint Tick)
{
    /// <summary>As JSON, for logs.</summary>
    public override string ToString() => $$"""{"Index":{{Index}},"OwnerId":{{OwnerId}},"PrefabId":{{PrefabId}},"Tick":{{Tick}}}""";
}

public enum DespawnReason
{
    None = 0,

    /// <summary>Reached the end of its range, or exploded.</summary>
    Expire = 1,

    HitTarget = 2,
    HitEnvironment = 3,

    /// <summary>The server never confirmed it.</summary>
    MisPrediction = 4,
}

/// <summary>The role of one copy of a projectile.</summary>
public enum ProjectilePredictionType
{
    /// <summary>Shows another player's shot and hits nothing.</summary>
    NonPredicted = 0,

    /// <summary>The owner's prediction.</summary>
    Predicted = 1,

    /// <summary>The server's authoritative copy.</summary>
    Server = 2,

    /// <summary>The authoritative copy of a host's own shot.</summary>
    Host = 3,
}

public enum ProjectileState
{
    None = 0,
    Alive = 1,

    /// <summary>It has landed and counts down.</summary>
    Detonating = 2,

    Detonated = 3,
}

/// <summary>The arc of a thrown projectile.</summary>
public record struct ParabolicData
{
    public Vector3 StartPosition;
    public Vector3 EndPosition;

    /// <summary>Seconds of flight so far.</summary>
    public float Delta;

    public float TotalDistance;
}
