namespace Borvane.Game.Core;

/// <summary>Disables the collisions of an object on clients, as only the server simulates it. Clients still show it.</summary>
public sealed class ServerOnlyPhysicsObject : Component
{
    public Shape[] Colliders { get; init; } = [];

    public List<RigidBody> Rigidbodies { get; init; } = [];

    protected override void Created()
    {
        if (!ServiceLocator.TryResolve<PlayModeModel>(out var model) || model.PlayMode != PlayMode.ClientOnly)
            return;

        foreach (var collider in Colliders)
            collider.IsEnabled = false;

        foreach (var body in Rigidbodies)
            body.DetectsCollisions = false;
    }
}
