using Borvane.Client.Weapons;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Shots;

/// <summary>Gives each shot near the player something to be seen by.</summary>
public sealed class ProjectileViews : Component, IProjectileViews
{
    private readonly Stack<ProjectileView> idle = new();
    private readonly Stack<GrenadeView> idleGrenades = new();
    private (int Shooter, uint Tick) lastVolley;

    public void Show(Projectile projectile)
    {
        if (projectile.ProjectileData.MovementType == ProjectileMovementType.Parabolic)
        {
            if (!idleGrenades.TryPop(out var grenade))
                grenade = Object.AddChild("grenade").Add(new GrenadeView { Finished = idleGrenades.Push });

            grenade.Register(projectile);
            return;
        }

        if (!idle.TryPop(out var view))
            view = Object.AddChild("shot").Add(new ProjectileView { Finished = idle.Push });

        var muzzle = FindMuzzle(projectile);
        view.Register(projectile, muzzle);

        // Many pellets leave in one flash.
        var volley = (projectile.ProjectileId.OwnerId, projectile.ProjectileId.Tick);
        if (volley == lastVolley)
            return;

        lastVolley = volley;
        World.View.Sparks.Throw(muzzle, projectile.Object.Forward, Sparks.Muzzle);
    }

    protected override void Created() => ServiceLocator.Register<IProjectileViews>(this);

    protected override void Destroyed() => ServiceLocator.Unregister<IProjectileViews>();

    /// <summary>On the shot's line, as far ahead as the weapon reaches that is seen in the shooter's hand.</summary>
    private static Vector3 FindMuzzle(Projectile projectile)
    {
        var (start, forward) = (projectile.ViewStartPosition, projectile.Object.Forward);
        foreach (var character in ServiceLocator.Resolve<InstancesManager<PlayerEntity>>().Instances)
        {
            if (character.ObjectId == projectile.ProjectileId.OwnerId
                && character.CharacterAnimator.WeaponVisualRx.Value?.Get<WeaponVisual>() is { } weapon)
                return start + forward * MathF.Max(0, Vector3.Dot(weapon.Muzzle.Position - start, forward));
        }

        return start;
    }
}
