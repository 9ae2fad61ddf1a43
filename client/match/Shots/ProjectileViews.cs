using Borvane.Client.Match.Aircraft;
using Borvane.Client.Match.Weapons;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Shots;

/// <summary>Gives each shot near the player a view.</summary>
public sealed class ProjectileViews : Component, IProjectileViews
{
    private static readonly WeaponFeel Plain = new();

    private readonly Stack<ProjectileView> idle = new();
    private readonly Stack<GrenadeView> idleGrenades = new();
    private (int Shooter, uint Tick) lastVolley;

    public void Show(Projectile projectile)
    {
        if (projectile.ProjectileData.MovementType == ProjectileMovementType.Linear)
        {
            ShowShot(projectile);
            return;
        }

        if (!idleGrenades.TryPop(out var grenade))
            grenade = Object.AddChild("grenade").Add(new GrenadeView { Finished = idleGrenades.Push });

        grenade.Register(projectile);
    }

    protected override void Created() => ServiceLocator.Register<IProjectileViews>(this);

    protected override void Destroyed() => ServiceLocator.Unregister<IProjectileViews>();

    private void ShowShot(Projectile projectile)
    {
        var shooter = projectile.ProjectileId.OwnerId;
        var forward = projectile.Object.Forward;
        var animator = FindCharacter(shooter)?.CharacterAnimator;
        animator?.FaceShot(forward);
        var weapon = animator is null ? FindAircraft(shooter)?.NextGun : animator.WeaponVisualRx.Value?.Get<WeaponVisual>();
        var feel = weapon?.Feel ?? Plain;

        // The recoil moves the muzzle back at once.
        var muzzle = weapon is null ? projectile.ViewStartPosition : weapon.Muzzle.Position - forward * feel.Recoil;
        if (!idle.TryPop(out var view))
            view = Object.AddChild("shot").Add(new ProjectileView { Finished = idle.Push });

        // The pellets of a volley share one flash.
        var volley = (shooter, projectile.ProjectileId.Tick);
        view.IsHeard = volley != lastVolley;
        view.Register(projectile, muzzle, feel);
        if (volley == lastVolley)
            return;

        lastVolley = volley;
        MuzzleFlash.Throw(World.View.Sparks, feel, muzzle, forward);
        weapon?.Kick();

        // The camera is pushed straight back, so that the pointer stays on the line of fire.
        if (ServiceLocator.Resolve<PlayerManager>().PlayerEntity.Value?.ObjectId == shooter)
            World.View.Jolt.Push(-forward * feel.Push);
    }

    private static PlayerEntity? FindCharacter(int shooter) => Find<PlayerEntity>(shooter);

    private static AircraftView? FindAircraft(int shooter) => Find<AircraftEntity>(shooter)?.Get<AircraftView>();

    private static T? Find<T>(int shooter)
        where T : NetworkComponent
    {
        foreach (var candidate in ServiceLocator.Resolve<InstancesManager<T>>().Instances)
        {
            if (candidate.ObjectId == shooter)
                return candidate;
        }

        return null;
    }
}
