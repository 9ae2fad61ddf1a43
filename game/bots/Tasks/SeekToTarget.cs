namespace Borvane.Game.Bots;

/// <inheritdoc/>
public sealed class SeekToTarget : Seeking
{
    public Parameter<float> KeepDistance = 0.1f;

    protected override float Distance => KeepDistance.Value;
}

/// <summary>Goes to a target. If the target hides, goes to where it was last seen.</summary>
public abstract class Seeking : BotAction
{
    public Parameter<Component> Target = null!;
    private Vector3? lastRequest;
    private Vector3? currentDestination;

    /// <summary>Metres that it keeps from the target.</summary>
    protected abstract float Distance { get; }

    protected override NodeStatus Start()
    {
        var near = Legs.StoppingDistance + Distance;
        return Vector3Extension.DistanceSq(Driver.Position, Target.Value.Position) < near * near ? NodeStatus.Success : NodeStatus.Running;
    }

    protected override NodeStatus Update()
    {
        var place = Target.Value.Position with { Y = 0 };
        if (lastRequest is { } last && Target.Value is BotBehaviour { IsInCover: true })
            place = last;

        if (lastRequest?.IsNear(place) != true)
        {
            if (!Legs.SetDestination(place))
                return NodeStatus.Failure;

            currentDestination = Legs.Destination;
        }

        lastRequest = place;
        return HasArrived(Distance) ? NodeStatus.Success : NodeStatus.Running;
    }

    /// <summary>Stands still, unless another task has changed the destination.</summary>
    protected override void Stop()
    {
        if (currentDestination?.IsNear(Legs.Destination) == true)
            StandStill();

        lastRequest = null;
        currentDestination = null;
    }
}
