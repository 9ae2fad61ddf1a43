namespace Borvane.Game.Combat;

/// <summary>Shows projectiles to a player who is near enough to see them.</summary>
public interface IProjectileViews
{
    void Show(Projectile projectile);
}
