namespace Borvane.Game.Combat;

/// <summary>Makes projectiles and keeps their copies on all peers together.</summary>
public interface IProjectileManager
{
    void SpawnProjectile(in Shot shot);

    void DespawnProjectile(Projectile projectile, DespawnReason despawnReason, Vector3 despawnPosition);
}

/// <summary>Shows projectiles to a player who is near enough to see them.</summary>
public interface IProjectileViews
{
    void Show(Projectile projectile);
}
