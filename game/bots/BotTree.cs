using Borvane.Game.Combat;

namespace Borvane.Game.Bots;

/// <summary>How a bot behaves.</summary>
public sealed class BotTree : BehaviourTree
{
    public override Type AgentType => typeof(BotBehaviour);
}

/// <summary>How the pilot of an aircraft behaves.</summary>
public sealed class AircraftTree : BehaviourTree
{
    public override Type AgentType => typeof(AircraftBotBehaviour);
}

/// <summary>A condition that is checked for a bot.</summary>
public abstract class BotCondition : Condition
{
    protected BotBehaviour Bot => (BotBehaviour)Agent;

    /// <summary>The same agent, as the type that bots share with the pilots of aircraft.</summary>
    protected BotInput Driver => (BotInput)Agent;
}

/// <summary>Something that a bot does.</summary>
public abstract class BotAction : TreeNode
{
    protected BotBehaviour Bot => (BotBehaviour)Agent;

    /// <summary>The same agent, as the type that bots share with the pilots of aircraft.</summary>
    protected BotInput Driver => (BotInput)Agent;

    protected NavigationAgent Legs => Driver.MovementAgent;

    protected bool HasArrived(float keepDistance) => !Legs.IsPathPending && Legs.RemainingDistance <= Legs.StoppingDistance + keepDistance;

    protected void StandStill()
    {
        if (Legs.IsActiveAndEnabled)
            Legs.ClearPath();
    }
}
