using Borvane.Game.Character;

namespace Borvane.Game.Bots;

/// <summary>Walks a bot along its path: the path gives the direction, the character's own control the speed.</summary>
public sealed class NavMeshAgentSync : Component
{
    private PlayerEntity playerEntity = null!;
    private NavigationAgent agent = null!;

    // Only bots need it, and they are told apart when the character comes to life.
    public NavMeshAgentSync() => IsEnabled = false;

    protected override void Created()
    {
        playerEntity = Get<PlayerEntity>()!;
        agent = Get<NavigationAgent>()!;
    }

    protected override void Update()
    {
        agent.NextPosition = Position;
        agent.Speed = playerEntity.CharacterControl.MoveSpeed;
        var velocity = agent.RemainingDistance >= agent.StoppingDistance ? agent.DesiredVelocity : Vector3.Zero;
        var direction = new Vector2(velocity.X, velocity.Z).Unit();
        playerEntity.BotBehaviour.Move(direction);
        agent.Velocity = new Vector3(direction.X, 0, direction.Y) * (agent.Speed * (float)World.Clock.Delta);
    }
}
