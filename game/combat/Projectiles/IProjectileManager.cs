using Borvane.Game.Abilities;

namespace Borvane.Game.Combat;

/// <summary>Makes projectiles and keeps their copies on all peers together.</summary>
public interface IProjectileManager
{
    void SpawnProjectile(
        Quaternion orientation,
        IWeaponAbilitySpec weaponAbilitySpec,
        AbilitySystemCharacter owner,
        float criticalChance,
        float criticalMultiplier,
        int teamId,
        int projectileIndex,
        bool isPredicted,
        uint tick,
        Vector3 targetPosition,
        float parabolicDistance);

    void DespawnProjectile(Projectile projectile, DespawnReason despawnReason, Vector3 despawnPosition);
}

/// <summary>Shows projectiles to a player who is near enough to see them.</summary>
public interface IProjectileViews
{
    void Show(Projectile projectile);
}
