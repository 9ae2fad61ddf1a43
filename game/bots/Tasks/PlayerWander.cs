using Borvane.Game.Core;

namespace Borvane.Game.Bots;

public enum WanderMode
{
    Random = 0,
    TowardsCurrentSafeZone = 1,
    TowardsNextSafeZone = 2,
}

/// <summary>Runs about, and rests in every cover that it comes to.</summary>
public sealed class PlayerWander : BotAction
{
    public Parameter<float> keepDistance = 0.1f;
    public Parameter<float> minWanderDistance = 5f;
    public Parameter<float> maxWanderDistance = 20f;
    public Parameter<float> IdleInCoverDuration = 1f;
    public Parameter<WanderMode> wanderMode = WanderMode.Random;
    public bool repeat = true;
    private double initialIdleTime;
    private bool checkIdle;

    protected override NodeStatus Start()
    {
        initialIdleTime = Now;
        checkIdle = true;
        CheckInCoverThenWander();
        return NodeStatus.Running;
    }

    protected override NodeStatus Update()
    {
        if (!checkIdle)
        {
            if (Now - initialIdleTime <= IdleInCoverDuration.Value)
                return NodeStatus.Running;

            DoWander();
        }

        if (!HasArrived(keepDistance.Value))
            return NodeStatus.Running;

        if (!repeat)
            return NodeStatus.Success;

        CheckInCoverThenWander();
        return NodeStatus.Running;
    }

    protected override void Stop() => StandStill();

    private void CheckInCoverThenWander()
    {
        if (!Bot.IsInCover || !checkIdle)
        {
            DoWander();
            return;
        }

        checkIdle = false;
        initialIdleTime = Now;
        StandStill();
    }

    private void DoWander()
    {
        checkIdle = true;
        var min = Math.Min(Math.Max(minWanderDistance.Value, 0.01f), maxWanderDistance.Value);
        var max = Math.Max(maxWanderDistance.Value, min);
        var direction = wanderMode.Value switch
        {
            WanderMode.TowardsNextSafeZone => Bot.RandomVectorTowardsNextSafeZone(),
            WanderMode.TowardsCurrentSafeZone => Bot.RandomVectorTowardsCurrentSafeZone(),
            _ => MathUtility.RandomUnitVector2(),
        };
        var way = direction * Bot.World.Random.Range(min, max);
        if (Bot.World.Navigation?.NearestPoint(Bot.Position + new Vector3(way.X, 0, way.Y), float.PositiveInfinity, out var place) == true)
            Legs.SetDestination(place);
    }
}
