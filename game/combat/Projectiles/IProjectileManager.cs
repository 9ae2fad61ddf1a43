namespace Borvane.Game.Combat;

/// <summary>Makes projectiles and keeps their copies on all peers together.</summary>
public interface IProjectileManager
{
    void SpawnProjectile(in Shot shot);

    void DespawnProjectile(Projectile projectile, DespawnReason despawnReason, Vector3 despawnPosition);
}
