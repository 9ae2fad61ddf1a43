namespace Borvane.Engine;

/// <summary>Restarts its child whenever that has succeeded or failed.</summary>
public sealed class Repeater : TreeNode
{
    public TreeNode Child = null!;

    protected override NodeStatus Update()
    {
        Child.Run();
        return NodeStatus.Running;
    }

    protected override void Stop() => Child.End();
}

/// <summary>Holds when another condition does not.</summary>
public sealed class Not : Condition
{
    public Condition Child = null!;

    protected override bool Check() => Child.Run() != NodeStatus.Success;
}

/// <summary>Runs an action in parallel to its child. Only the child's status counts.</summary>
public sealed class SimpleParallel : TreeNode
{
    public TreeNode actionTask = null!;
    public TreeNode? Child;

    protected override NodeStatus Update()
    {
        if (Child is null)
            return NodeStatus.Optional;

        actionTask.Run();
        return Child.Run();
    }

    protected override void Stop() => Child?.End();
}
