namespace Borvane.Engine;

/// <summary>
/// Runs the first of its children whose conditions hold and that does not fail. They are checked in every tick, so an earlier
/// child interrupts a later one.
/// </summary>
public sealed class Selector : TreeNode
{
    /// <summary>Seconds for which a failed child is skipped: otherwise it would interrupt the next one in each tick.</summary>
    private const double Rest = 2;

    public TreeNode[] Children = [];
    private TreeNode? current;

    protected override NodeStatus Update()
    {
        foreach (var child in Children)
        {
            if (child.RestsUntil > Now || !child.Holds())
            {
                child.End();
                continue;
            }

            // The old child ends before the new one starts.
            if (child != current)
                current?.End();

            current = child;
            var status = child.RunOn();
            if (status is NodeStatus.Running or NodeStatus.Success)
                return status;

            if (status == NodeStatus.Failure && child is not Condition)
                child.RestsUntil = Now + Rest;
        }

        return NodeStatus.Failure;
    }

    protected override void Stop()
    {
        current?.End();
        current = null;
    }
}

/// <summary>Runs one child after the other, until one fails.</summary>
public sealed class Sequence : TreeNode
{
    public TreeNode[] Children = [];
    private int next;

    protected override NodeStatus Start()
    {
        next = 0;
        return NodeStatus.Running;
    }

    protected override NodeStatus Update()
    {
        for (; next < Children.Length; next++)
        {
            var status = Children[next].Run();
            if (status is NodeStatus.Running or NodeStatus.Failure)
                return status;
        }

        return NodeStatus.Success;
    }

    protected override void Stop()
    {
        if (next < Children.Length)
            Children[next].End();
    }
}

/// <summary>Runs all its children in parallel, until one fails or none is running any more.</summary>
public sealed class Together : TreeNode
{
    public TreeNode[] Children = [];

    protected override NodeStatus Update()
    {
        var all = NodeStatus.Success;
        foreach (var child in Children)
        {
            var status = child.Run();
            if (status == NodeStatus.Failure)
                return status;

            if (status == NodeStatus.Running)
                all = status;
        }

        return all;
    }

    protected override void Stop()
    {
        foreach (var child in Children)
            child.End();
    }
}
