namespace Borvane.Game.Bots;

/// <summary>Goes to a place, or into the next circle if the ring will soon reach that place.</summary>
public sealed class SeekPlace : BotAction
{
    public Parameter<Vector3> Place = null!;
    private Vector3 goal;

    protected override NodeStatus Update()
    {
        var place = Bot.Mind.StayInside(Place.Value);
        if (!Legs.HasPath || !goal.IsNear(place))
        {
            goal = place;
            if (!Legs.SetDestination(place))
                return NodeStatus.Failure;
        }

        return HasArrived(0.3f) ? NodeStatus.Success : NodeStatus.Running;
    }

    protected override void Stop() => StandStill();
}

/// <summary>Goes into the next circle of the safe zone.</summary>
public sealed class EnterSafeZone : BotAction
{
    protected override NodeStatus Start() =>
        Legs.SetDestination(Bot.Mind.StayInside(Bot.Position)) ? NodeStatus.Running : NodeStatus.Failure;

    protected override NodeStatus Update() => HasArrived(0.3f) ? NodeStatus.Success : NodeStatus.Running;

    protected override void Stop() => StandStill();
}

/// <summary>Moves back and forth in front of an enemy, at the distance from which its temper likes to fight.</summary>
public sealed class KeepDistance : BotAction
{
    public Parameter<BotBehaviour> Target = null!;

    /// <summary>A factor for that distance.</summary>
    public Parameter<float> Farther = 1f;

    protected override NodeStatus Update()
    {
        // It chooses its next goal before it reaches the last, so that it need not stop.
        if (!HasArrived(0.3f))
            return NodeStatus.Running;

        var mind = Bot.Mind;
        var target = Target.Value.Position;
        var away = (Bot.Position - target).Flat();
        var range = mind.Temper.FightingRange * Bot.PlayerEntity.WeaponManager.WeaponRange * Farther.Value;
        var side = MathF.Atan2(away.X, away.Z) + mind.Random.Range(-0.7f, 0.7f);
        var (x, z) = MathF.SinCos(side);
        var place = target + new Vector3(x, 0, z) * Math.Clamp(away.Length(), range.X, range.Y);
        Legs.SetDestination(mind.StayInside(Bot.Position.MoveTowards(place, step: 4)));
        return NodeStatus.Running;
    }

    protected override void Stop() => StandStill();
}
