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
/// One step of a behaviour tree. Its public fields stand in a file; what runs is a copy for one agent, so the state of a run
/// stands in fields too.
/// </summary>
public abstract class TreeNode
{
    private bool isRunning;

    /// <summary>All of them must hold, from the first tick to the last: else the node stops and has failed.</summary>
    public Condition[] If = [];

    /// <summary>Whom the tree drives.</summary>
    protected Component Agent { get; private set; } = null!;

    protected double Now => Agent.World.Clock.Time;

    /// <summary>Until then nobody tries it again.</summary>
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

    /// <summary>One tick.</summary>
    public NodeStatus Run()
    {
        if (Holds())
            return RunOn();

        End();
        return NodeStatus.Failure;
    }

    /// <summary>Stops it, if it runs.</summary>
    public void End()
    {
        if (!isRunning)
            return;

        isRunning = false;
        Stop();
    }

    /// <summary>One tick, for who has asked its conditions.</summary>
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

    /// <summary>Before the first tick of a run, and in it. It may be over at once.</summary>
    protected virtual NodeStatus Start() => NodeStatus.Running;

    protected abstract NodeStatus Update();

    /// <summary>However the run ended: by itself, or because something else matters more now.</summary>
    protected virtual void Stop()
    {
    }

    private static TreeNode[] CopyAll(TreeNode[] nodes, Blackboard blackboard)
    {
        // A clone keeps the type of the list.
        var copies = (TreeNode[])nodes.Clone();
        for (var i = 0; i < copies.Length; i++)
            copies[i] = nodes[i].CopyFor(blackboard);

        return copies;
    }
}

/// <summary>Answers a question, anew in every tick.</summary>
public abstract class Condition : TreeNode
{
    protected abstract bool Check();

    protected sealed override NodeStatus Update() => Check() ? NodeStatus.Success : NodeStatus.Failure;
}
