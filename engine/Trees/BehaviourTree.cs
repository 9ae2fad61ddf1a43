namespace Borvane.Engine;

/// <summary>How somebody behaves, as a designer writes it down.</summary>
public abstract class BehaviourTree : DataAsset
{
    public TreeNode Root = null!;

    /// <summary>Whom it can drive.</summary>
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

    /// <summary>Whatever runs lets go of what it holds.</summary>
    public void End()
    {
        root?.End();
        blackboard.Clear();
    }
}
