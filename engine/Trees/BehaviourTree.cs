namespace Borvane.Engine;

/// <summary>The behaviour of an agent, as a designer defines it.</summary>
public abstract class BehaviourTree : DataAsset
{
    public TreeNode Root = null!;

    /// <summary>The class of agents that it can control.</summary>
    public abstract Type AgentType { get; }
}

/// <summary>Runs a behaviour tree for one agent.</summary>
public sealed class TreeRunner(Component agent)
{
    private readonly Blackboard blackboard = new(agent);
    private BehaviourTree? tree;
    private TreeNode? root;

    public void Begin(BehaviourTree next)
    {
        End();
        if (next != tree)
            root = next.Root.CopyFor(blackboard);

        tree = next;
    }

    public void Tick() => root?.Run();

    /// <summary>Stops the running nodes and clears the blackboard.</summary>
    public void End()
    {
        root?.End();
        blackboard.Clear();
    }
}
