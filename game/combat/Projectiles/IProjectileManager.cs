namespace Borvane.Game.Combat;

/// <summary>Spawns projectiles and keeps their copies on all peers in sync.</summary>
public interface IProjectileManager
{
    void SpawnProjectile(in Shot shot);

    void DespawnProjectile(Projectile projectile, DespawnReason despawnReason, Vector3 despawnPosition);
}
