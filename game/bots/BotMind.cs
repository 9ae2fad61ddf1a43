using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Game.Items;
using Borvane.Game.Match;

namespace Borvane.Game.Bots;

/// <summary>
/// Decides what a bot does. It runs about until it sees somebody; then, if it came to fight, it keeps the distance that suits
/// its weapon and shoots, and looks for whoever gets away.
/// </summary>
public sealed class BotMind : Component
{
    /// <summary>Ticks from one look around to the next.</summary>
    private const int LookInterval = 6;

    /// <summary>Looks after which somebody who went out of sight is forgotten.</summary>
    private const int Memory = 20;

    /// <summary>Whom it fights it leaves only for somebody so many times nearer.</summary>
    private const float Loyalty = 1.5f;

    /// <summary>The share of them that stand still to shoot.</summary>
    private const float Steady = 0.25f;

    /// <summary>Metres from its goal at which it chooses the next one, so that it need not stop.</summary>
    private const float Arrival = 0.6f;

    private readonly RandomSource random = new(0);
    private readonly Predicate<BotBehaviour> canSee;
    private PlayerEntity playerEntity = null!;
    private NavigationAgent agent = null!;
    private BotHand hand = null!;
    private BotMoves moves = null!;
    private BotNeeds needs = null!;
    private IDisposable? thinking;
    private IShrinkingRing? ring;
    private BotBehaviour? enemy;
    private Collectible? thing;
    private Vector3 lastSeen;
    private Vector3 goal;
    private bool isInSight;
    private bool isSteady;
    private float depth;
    private float restFor;
    private int rememberFor;
    private int lookIn;

    public BotMind()
    {
        canSee = CanSee;
        // Only bots need it, and they are told apart when the character comes to life.
        IsEnabled = false;
    }

    private BotBehaviour Body => playerEntity.BotBehaviour;

    protected override void Created()
    {
        playerEntity = Get<PlayerEntity>()!;
        agent = Get<NavigationAgent>()!;
        hand = new BotHand(playerEntity, random);
        moves = new BotMoves(playerEntity, random);
        needs = new BotNeeds(playerEntity);
    }

    protected override void Enabled()
    {
        random.Restart(World.Random.Range(0, int.MaxValue));
        // Not all of them look around in the same tick.
        lookIn = random.Range(0, LookInterval);
        isSteady = random.Fraction() < Steady;
        depth = random.Range(0.2f, 0.9f);
        ServiceLocator.TryResolve(out ring);
        enemy = null;
        thing = null;
        isInSight = false;
        restFor = 0;
        hand.Begin();
        thinking = ServiceLocator.Resolve<IGameplayTimeService>().OnGameTick.Subscribe(this, Think);
    }

    /// <summary>A body without a mind stands where it is.</summary>
    protected override void Disabled()
    {
        thinking?.Dispose();
        agent.ClearPath();
        Body.ResetInputImmediate();
    }

    private void Think(double length)
    {
        if (Body.IsActionDisabled)
            return;

        if (--lookIn <= 0)
        {
            lookIn = LookInterval;
            Body.StopReload();
            if (Body.BotType.Value == BotBehaviourType.PlayerBot)
                LookAround();
            else if (enemy is not null || thing is not null)
                Relax();
        }

        if (enemy is null)
        {
            if (thing is null)
                Wander((float)length);

            hand.LookAhead();
            return;
        }

        Manoeuvre(enemy.Position);
        if (!isInSight)
        {
            hand.LookAhead();
            return;
        }

        hand.Aim(enemy.Position, (float)length);
        moves.Consider(enemy.Position, (float)length);
    }

    private void LookAround()
    {
        var target = isInSight ? enemy : null;
        isInSight = enemy is not null && CanSee(enemy);
        if (Body.TryGetNearestTemplate(ServiceLocator.Resolve<InstancesManager<BotBehaviour>>().Instances, out var nearest, canSee)
            && (!isInSight || DistanceTo(nearest) * Loyalty < DistanceTo(enemy!)))
        {
            enemy = nearest;
            isInSight = true;
        }

        if (!isInSight)
        {
            if (enemy is not null && (--rememberFor <= 0 || !enemy.PlayerEntity.IsAlive.Value))
                Relax();

            LookForThings();
            return;
        }

        lastSeen = enemy!.Position;
        rememberFor = Memory;
        if (enemy != target)
            hand.Notice(lastSeen);
    }

    /// <summary>Only in peace, and where the zone stays.</summary>
    private void LookForThings()
    {
        thing = enemy is null && needs.Find() is { } found && StayInside(found.Position) == found.Position ? found : null;
        if (thing is not null)
            GoTo(thing.Position);
    }

    private void Relax()
    {
        enemy = null;
        thing = null;
        isInSight = false;
        Body.Reload();
    }

    private bool CanSee(BotBehaviour other)
    {
        if (other == Body || other.IsInCover || !other.PlayerEntity.IsAlive.Value)
            return false;

        var eye = Position with { Y = Body.AbilityHeight };
        var way = (other.Position with { Y = eye.Y }) - eye;
        return !World.Shapes.Raycast(eye, way, way.Length(), Layer.Mask.Environment, out _);
    }

    private float DistanceTo(BotBehaviour other) => Vector3Extension.Distance(Position, other.Position);

    /// <summary>From place to place, with a rest now and then.</summary>
    private void Wander(float seconds)
    {
        if (agent.RemainingDistance > Arrival || (restFor -= seconds) > 0)
            return;

        // Where nobody can walk it looks in another direction, a tick later.
        var place = Position + Direction(random.Range(0, MathF.Tau)) * random.Range(5f, 20f);
        if (World.Navigation?.NearestPoint(place, 3, out place) != true)
            return;

        GoTo(place);
        restFor = random.Fraction() < 0.25f ? random.Range(0.5f, 2.5f) : 0;
    }

    /// <summary>Goes after whoever is out of sight; else to and fro, neither too near nor too far to hit.</summary>
    private void Manoeuvre(Vector3 target)
    {
        if (!isInSight)
        {
            GoTo(lastSeen);
            return;
        }

        var away = (Position - target).Flat();
        var range = playerEntity.WeaponManager.WeaponRange;
        var distance = Math.Clamp(away.Length(), range * 0.35f, range * 0.75f);
        if (agent.RemainingDistance > Arrival || (isSteady && distance == away.Length() && ring?.IsPositionInSafeZone(Position) != false))
            return;

        var side = MathF.Atan2(away.X, away.Z) + random.Range(-0.7f, 0.7f);
        GoTo(Position.MoveTowards(target + Direction(side) * distance, step: 4));
    }

    private void GoTo(Vector3 place)
    {
        place = StayInside(place);
        if (place == goal && agent.HasPath)
            return;

        goal = place;
        agent.SetDestination(place);
    }

    /// <summary>Whoever would leave the next circle goes into it instead, each to a depth of his own.</summary>
    private Vector3 StayInside(Vector3 place)
    {
        if (ring is not { Round.Value: > 0 })
            return place;

        var middle = ring.NextSafeZonePosition;
        var radius = ring.NextRadius.Value;
        var away = (place - middle).Flat();
        return away.Length() <= radius * 0.95f ? place : middle + away.Unit() * radius * depth;
    }

    private static Vector3 Direction(float angle) => new(MathF.Sin(angle), 0, MathF.Cos(angle));
}
