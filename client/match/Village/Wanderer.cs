namespace Borvane.Client.Match.Village;

/// <summary>Runs about on the map: from one place to another, with a rest in between.</summary>
public sealed class Wanderer : Component
{
    /// <summary>The next place is at most this many metres away.</summary>
    private const float Reach = 35;

    /// <summary>Seconds that a rest may take.</summary>
    private const float Rest = 2;

    /// <summary>Degrees a second that it can turn.</summary>
    private const float TurnSpeed = 540;

    private NavigationAgent agent = null!;
    private CapsuleMover mover = null!;
    private float rest;

    /// <summary>Metres a second that it really moves.</summary>
    public float Speed { get; private set; }

    protected override void Created()
    {
        agent = Get<NavigationAgent>()!;
        mover = Get<CapsuleMover>()!;
    }

    protected override void Update()
    {
        var delta = World.Clock.Delta;
        agent.NextPosition = Position;
        rest -= delta;
        if (rest <= 0 && (!agent.HasPath || agent.RemainingDistance < 0.3f))
            ChoosePlace();

        var before = Position;
        var wish = rest > 0 ? Vector3.Zero : agent.DesiredVelocity;
        if (wish != Vector3.Zero)
        {
            var goal = Rotations.Look(wish);
            Rotation = Quaternion.Slerp(Rotation, goal, MathF.Min(1, TurnSpeed * delta / MathF.Max(Rotation.AngleTo(goal), 1)));
        }

        mover.Move(wish * delta + mover.GiveWay());
        Speed = delta > 0 ? Vector3.Distance(before, Position) / delta : 0;
    }

    private void ChoosePlace()
    {
        var random = World.Random;
        var place = random.InUnitDisc() * Reach;
        // Some places can't be reached, such as those across a river. Then it tries another one in the next frame.
        if (agent.SetDestination(Position + new Vector3(place.X, 0, place.Y)) && random.Fraction() < 0.5f)
            rest = random.Range(0, Rest);
    }
}
