namespace Borvane.Game.Bots;

/// <summary>
/// Moves a bot or an aircraft along its path. The path gives the direction, and the character's or aircraft's own control the
/// speed.
/// </summary>
public sealed class NavMeshAgentSync : Component
{
    private BotInput driver = null!;
    private NavigationAgent agent = null!;

    // Only bots need it, and whether the character is one is known only when it is spawned.
    public NavMeshAgentSync() => IsEnabled = false;

    protected override void Created()
    {
        driver = Get<BotInput>()!;
        agent = driver.MovementAgent;
    }

    protected override void Update()
    {
        agent.NextPosition = Position;
        agent.Speed = driver.MoveSpeed;
        var velocity = agent.RemainingDistance >= agent.StoppingDistance ? agent.DesiredVelocity : Vector3.Zero;
        var direction = new Vector2(velocity.X, velocity.Z).Unit();
        driver.Move(direction);
        agent.Velocity = new Vector3(direction.X, 0, direction.Y) * (agent.Speed * (float)World.Clock.Delta);
    }
}
