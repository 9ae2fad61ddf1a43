using Borvane.Game.Combat;

namespace Borvane.Client.Match.Shots;

/// <summary>Gives each shot near the player something to be seen by.</summary>
public sealed class ProjectileViews : Component, IProjectileViews
{
    private readonly Stack<ProjectileView> idle = new();

    public void Show(Projectile projectile)
    {
        if (!idle.TryPop(out var view))
            view = Object.AddChild("shot").Add(new ProjectileView { Finished = idle.Push });

        view.Register(projectile);
        if (projectile.ProjectileId.Index == 0)
            World.View.Sparks.Throw(view.Position, projectile.Object.Forward, Sparks.Muzzle);
    }

    protected override void Created() => ServiceLocator.Register<IProjectileViews>(this);

    protected override void Destroyed() => ServiceLocator.Unregister<IProjectileViews>();
}
