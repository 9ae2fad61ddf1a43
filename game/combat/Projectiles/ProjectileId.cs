namespace Borvane.Game.Combat;

/// <summary>
/// One projectile, on every peer: its number in the activation, its caster's object, the ability that fired it, and the tick
/// of the shot.
/// </summary>
public readonly record struct ProjectileId(int Index, int OwnerId, int PrefabId, uint Tick)
{
    /// <summary>As JSON, for logs.</summary>
    public override string ToString() => $$"""{"Index":{{Index}},"OwnerId":{{OwnerId}},"PrefabId":{{PrefabId}},"Tick":{{Tick}}}""";
}

public enum DespawnReason
{
    None = 0,

    /// <summary>Came to the end of its way, or has gone off.</summary>
    Expire = 1,

    HitTarget = 2,
    HitEnvironment = 3,

    /// <summary>The server never confirmed it.</summary>
    MisPrediction = 4,
}

/// <summary>What one copy of a projectile is for.</summary>
public enum ProjectilePredictionType
{
    /// <summary>Shows somebody else's shot and hits nothing.</summary>
    NonPredicted = 0,

    /// <summary>The owner's own, there at once.</summary>
    Predicted = 1,

    /// <summary>The one that counts.</summary>
    Server = 2,

    /// <summary>The one that counts, of a host's own character.</summary>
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
