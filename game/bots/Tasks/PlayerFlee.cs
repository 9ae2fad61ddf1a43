namespace Borvane.Game.Bots;

/// <summary>Runs straight away from a pursuer until it is far enough.</summary>
public sealed class PlayerFlee : BotAction
{
    public Parameter<BotBehaviour> target = null!;
    public Parameter<float> fledDistance = 10f;
    public Parameter<float> lookAhead = 2f;

    protected override NodeStatus Update()
    {
        if (target.Value is not { IsDestroyed: false } pursuer)
            return NodeStatus.Failure;

        if (Vector3Extension.DistanceSq(Bot.Position, pursuer.Position) >= fledDistance.Value * fledDistance.Value)
            return NodeStatus.Success;

        var away = (Bot.Position - pursuer.Position).Unit();
        var destination = pursuer.Position + away * (fledDistance.Value + lookAhead.Value + Legs.StoppingDistance);
        return Legs.SetDestination(destination) ? NodeStatus.Running : NodeStatus.Failure;
    }

    protected override void Stop() => StandStill();
}

/// <summary>Runs away from a pursuer and, at the same time, towards the middle of the safe zone.</summary>
public sealed class PlayerFleeWithinSafeZone : BotAction
{
    public Parameter<BotBehaviour> target = null!;
    public Parameter<float> TargetToAgentMagnitude = 2f;
    public Parameter<float> AgentToCurrentRingPosMagnitude = 2f;
    public Parameter<float> FledDistance = 10f;

    protected override NodeStatus Update()
    {
        if (target.Value is not { IsDestroyed: false } pursuer)
            return NodeStatus.Failure;

        var position = Bot.Position;
        if (Vector3Extension.DistanceSq(position, pursuer.Position) >= FledDistance.Value * FledDistance.Value)
            return NodeStatus.Success;

        var away = (position - pursuer.Position).Unit() * TargetToAgentMagnitude.Value;
        var inwards = (Bot.ShrinkingRingCurrentPosition - position).Unit() * AgentToCurrentRingPosMagnitude.Value;
        return Legs.SetDestination(position + away + inwards) ? NodeStatus.Running : NodeStatus.Failure;
    }

    protected override void Stop() => StandStill();
}
