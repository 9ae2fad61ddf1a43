using Borvane.Client.Weapons;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Shots;

/// <summary>Gives each shot near the player something to be seen by.</summary>
public sealed class ProjectileViews : Component, IProjectileViews
{
    private const float FarthestAside = 0.25f;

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
        var (shooter, forward) = (projectile.ProjectileId.OwnerId, projectile.Object.Forward);
        var weapon = FindWeapon(shooter);
        var feel = weapon?.Feel ?? Plain;
        var muzzle = weapon is null ? projectile.ViewStartPosition : FindMuzzle(projectile.ViewStartPosition, forward, weapon);
        if (!idle.TryPop(out var view))
            view = Object.AddChild("shot").Add(new ProjectileView { Finished = idle.Push });

        view.Register(projectile, muzzle, feel);

        // Many pellets leave in one flash.
        var volley = (shooter, projectile.ProjectileId.Tick);
        if (volley == lastVolley)
            return;

        lastVolley = volley;
        MuzzleFlash.Throw(World.View.Sparks, feel, muzzle, forward);
        weapon?.Kick();

        // Straight back, so that the pointer stays on the line of fire.
        if (ServiceLocator.Resolve<PlayerManager>().PlayerEntity.Value?.ObjectId == shooter)
            World.View.Jolt.Push(-forward * feel.Push);
    }

    /// <summary>The muzzle that is seen. The body follows the look a little late: then the shot leaves beside it, near its own line.</summary>
    private static Vector3 FindMuzzle(Vector3 start, Vector3 forward, WeaponVisual weapon)
    {
        // The weapon jumps back at once, and its fire with it.
        var seen = weapon.Muzzle.Position - forward * weapon.Feel.Recoil;
        var onLine = start + forward * MathF.Max(0, Vector3.Dot(seen - start, forward));
        return onLine.MoveTowards(seen, FarthestAside);
    }

    /// <summary>What is seen in the shooter's hand.</summary>
    private static WeaponVisual? FindWeapon(int shooter)
    {
        foreach (var character in ServiceLocator.Resolve<InstancesManager<PlayerEntity>>().Instances)
        {
            if (character.ObjectId == shooter)
                return character.CharacterAnimator.WeaponVisualRx.Value?.Get<WeaponVisual>();
        }

        return null;
    }
}
