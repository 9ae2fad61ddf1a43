namespace Borvane.Game.Combat;

/// <summary>The server fired a projectile.</summary>
public readonly record struct ProjectileSpawn(
    NetworkObject? Owner,
    Vector3 CasterPosition,
    Vector3 StartPosition,
    Vector3 OrientationEuler,
    ProjectileId ProjectileId,
    int TeamId,
    ProjectileData ProjectileData,
    Vector3 TargetPosition,
    float ParabolicDistance);

/// <summary>The server's projectile has ended.</summary>
public readonly record struct ProjectileEnd(ProjectileId ProjectileId, DespawnReason DespawnReason, Vector3 DespawnPosition);
