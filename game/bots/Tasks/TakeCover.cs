namespace Borvane.Game.Bots;

/// <summary>Goes to where an enemy can't see it, and stays there for a while. Fails if there is no such place nearby.</summary>
public sealed class TakeCover : BotAction
{
    private const int Directions = 12;

    public Parameter<BotBehaviour> Target = null!;

    /// <summary>Metres that it runs at most.</summary>
    public Parameter<float> Reach = 8f;

    /// <summary>Seconds that it stays.</summary>
    public Parameter<float> Duration = 3f;

    private double hiddenSince;

    protected override NodeStatus Start()
    {
        hiddenSince = 0;
        return TryFind(out var place) && Legs.SetDestination(place) ? NodeStatus.Running : NodeStatus.Failure;
    }

    protected override NodeStatus Update()
    {
        if (!HasArrived(0.1f))
            return NodeStatus.Running;

        if (hiddenSince == 0)
            hiddenSince = Now;

        // An enemy that comes into sight ends the rest.
        if (Bot.Mind.IsEnemyInSight && Now - hiddenSince > 0.5)
            return NodeStatus.Failure;

        return Now - hiddenSince < Duration.Value ? NodeStatus.Running : NodeStatus.Success;
    }

    protected override void Stop() => StandStill();

    /// <summary>Finds the nearest hidden place that doesn't lie in the enemy's direction.</summary>
    private bool TryFind(out Vector3 found)
    {
        found = default;
        var mind = Bot.Mind;
        var threat = Target.Value.Position;
        var towards = (threat - Bot.Position).Flat().Unit();
        for (var distance = Reach.Value / 4; distance <= Reach.Value; distance += Reach.Value / 4)
        {
            var first = mind.Random.Range(0, MathF.Tau);
            for (var i = 0; i < Directions; i++)
            {
                var (x, z) = MathF.SinCos(first + i * MathF.Tau / Directions);
                var way = new Vector3(x, 0, z);
                if (Vector3.Dot(way, towards) < 0.5f
                    && Bot.World.Navigation?.NearestPoint(Bot.Position + way * distance, 1, out var place) == true
                    && mind.StayInside(place) == place
                    && !mind.IsOpen(place, threat))
                {
                    found = place;
                    return true;
                }
            }
        }

        return false;
    }
}
