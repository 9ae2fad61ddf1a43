namespace Borvane.Engine;

public enum NodeStatus
{
    Running,
    Success,
    Failure,

    /// <summary>As if the node were not there.</summary>
    Optional,
}

/// <summary>
/// A node of a behaviour tree. Its public fields are set by a file. Each agent runs a copy of its own, so the state of a run is
/// kept in fields too.
/// </summary>
public abstract class TreeNode
{
    private bool isRunning;

    /// <summary>Conditions that must hold from the first tick to the last: otherwise the node stops and fails.</summary>
    public Condition[] If = [];

    /// <summary>The agent that the tree controls.</summary>
    protected Component Agent { get; private set; } = null!;

    protected double Now => Agent.World.Clock.Time;

    /// <summary>The time until which it is skipped.</summary>
    internal double RestsUntil { get; set; }

    public bool Holds()
    {
        foreach (var condition in If)
        {
            if (condition.Run() != NodeStatus.Success)
                return false;
        }

        return true;
    }

    /// <summary>Runs one tick.</summary>
    public NodeStatus Run()
    {
        if (Holds())
            return RunOn();

        End();
        return NodeStatus.Failure;
    }

    /// <summary>Stops the node if it is running.</summary>
    public void End()
    {
        if (!isRunning)
            return;

        isRunning = false;
        Stop();
    }

    /// <summary>Runs one tick for a caller that has checked the conditions.</summary>
    internal NodeStatus RunOn()
    {
        var status = NodeStatus.Running;
        if (!isRunning)
        {
            isRunning = true;
            status = Start();
        }

        if (status == NodeStatus.Running)
            status = Update();

        if (status != NodeStatus.Running)
            End();

        return status;
    }

    internal TreeNode CopyFor(Blackboard blackboard)
    {
        var copy = (TreeNode)MemberwiseClone();
        copy.Agent = blackboard.Agent;
        foreach (var field in GetType().GetFields())
        {
            switch (field.GetValue(this))
            {
                case Parameter parameter:
                    field.SetValue(copy, parameter.BindTo(blackboard));
                    break;
                case TreeNode node:
                    field.SetValue(copy, node.CopyFor(blackboard));
                    break;
                case TreeNode[] nodes:
                    field.SetValue(copy, CopyAll(nodes, blackboard));
                    break;
            }
        }

        return copy;
    }

    /// <summary>Called before the first <see cref="Update"/> of a run, in the same tick. It may end the run at once.</summary>
    protected virtual NodeStatus Start() => NodeStatus.Running;

    protected abstract NodeStatus Update();

    /// <summary>Called at the end of a run, whether it ended by itself or was interrupted.</summary>
    protected virtual void Stop()
    {
    }

    private static TreeNode[] CopyAll(TreeNode[] nodes, Blackboard blackboard)
    {
        // A clone keeps the type of the array.
        var copies = (TreeNode[])nodes.Clone();
        for (var i = 0; i < copies.Length; i++)
            copies[i] = nodes[i].CopyFor(blackboard);

        return copies;
    }
}

/// <summary>A condition, which is checked in every tick.</summary>
public abstract class Condition : TreeNode
{
    protected abstract bool Check();

    protected sealed override NodeStatus Update() => Check() ? NodeStatus.Success : NodeStatus.Failure;
}
