using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Game.Items;
using Borvane.Game.Match;
using Borvane.Protocol.Assets;

namespace Borvane.Game.Bots;

/// <summary>
/// What a bot knows: which enemies it sees or remembers, and which pick-ups it could use. The behaviour tree of its temper
/// decides what it does with that knowledge.
/// </summary>
public sealed class BotMind : Component
{
    /// <summary>Ticks between two searches for enemies and pick-ups.</summary>
    private const int LookInterval = 6;

    /// <summary>After so many searches it forgets an enemy that is out of sight.</summary>
    private const int Memory = 20;

    /// <summary>It changes to another enemy only if that is nearer by this factor.</summary>
    private const float Loyalty = 1.5f;

    /// <summary>
    /// Places that are nearer to the ring than so many metres are avoided, unless they are inside the next circle.
    /// </summary>
    private const float Rim = 9;

    /// <summary>
    /// A shot counts as aimed at the bot if the cosine of the angle between its direction and the bot is above this.
    /// </summary>
    private const float Meant = 0.96f;

    private readonly Predicate<BotBehaviour> canSee;
    private PlayerEntity playerEntity = null!;
    private BotNeeds needs = null!;
    private BotTrail trail = null!;
    private TreeRunner tree = null!;
    private IDisposable? thinking;
    private IShrinkingRing? ring;
    private float depth;
    private float strength;
    private int alertFor;
    private int rememberFor;
    private int lookIn;

    public BotMind()
    {
        canSee = CanSee;
        // Only bots need it, and whether the character is one is known only when it is spawned.
        IsEnabled = false;
    }

    public BotTemper Temper { get; private set; } = null!;

    /// <summary>The enemy that it fights or looks for.</summary>
    public BotBehaviour? Enemy { get; private set; }

    public bool IsEnemyInSight { get; private set; }

    public Vector3 EnemyLastSeen { get; private set; }

    /// <summary>A pick-up nearby that it could use.</summary>
    public Collectible? Wanted { get; private set; }

    /// <summary>Where it expects to find an enemy. Always null for NPCs, which don't fight.</summary>
    public Vector3? Trail => Body.BotType.Value == BotBehaviourType.PlayerBot ? trail.Place : null;

    /// <summary>The time at which it may throw its gadget again.</summary>
    public double NextThrow { get; private set; }

    /// <summary>Seconds from the last tick to this one.</summary>
    internal float TickLength { get; private set; }

    internal RandomSource Random { get; } = new(0);

    internal BotHand Hand { get; private set; } = null!;

    internal BotMoves Moves { get; private set; } = null!;

    internal BotMood Mood { get; private set; } = null!;

    /// <summary>Whether it is the first round of the safe zone, in which newcomers still learn the controls.</summary>
    internal bool IsFirstRound => ring is { Round.Value: 1 };

    private float Sight => IsFirstRound ? Temper.FirstSight : Temper.Sight;

    private BotBehaviour Body => playerEntity.BotBehaviour;

    /// <summary>
    /// Whether the ring is so near that the bot must leave for the next circle now. All characters are faster than the ring.
    /// </summary>
    public bool MustLeave(float margin) =>
        ring is { Round.Value: > 0 } && !Body.IsWithinNextSafeZone && !IsFarFromRing(Position, margin);

    /// <summary>
    /// Returns the place itself, or one inside the next circle if the ring would soon reach it. How deep inside differs from bot
    /// to bot.
    /// </summary>
    public Vector3 StayInside(Vector3 place)
    {
        if (ring is not { Round.Value: > 0 })
            return place;

        var middle = ring.NextSafeZonePosition;
        var radius = ring.NextRadius.Value;
        var away = (place - middle).Flat();
        return away.Length() <= radius * 0.95f || IsFarFromRing(place, Rim) ? place : middle + away.Unit() * radius * depth;
    }

    public void PauseThrowing() => NextThrow = World.Clock.Time + Random.Range(Temper.GadgetPause.X, Temper.GadgetPause.Y);

    /// <summary>Whether the line between two places is free, at the height at which the bot fires.</summary>
    public bool IsOpen(Vector3 from, Vector3 to)
    {
        from.Y = to.Y = Body.AbilityHeight;
        var way = to - from;
        return !World.Shapes.Raycast(from, way, way.Length(), Layer.Mask.Environment, out _);
    }

    protected override void Created()
    {
        playerEntity = Get<PlayerEntity>()!;
        Hand = new BotHand(playerEntity, Random);
        Moves = new BotMoves(playerEntity, Random);
        needs = new BotNeeds(playerEntity);
        Mood = new BotMood(World, Random);
        trail = new BotTrail(playerEntity, Mood);
        tree = new TreeRunner(Body);
    }

    protected override void Enabled()
    {
        Random.Restart(World.Random.Range(0, int.MaxValue));
        // Spreads the searches of all bots over different ticks.
        lookIn = Random.Range(0, LookInterval);
        depth = Random.Range(0.2f, 0.9f);
        strength = 0;
        ServiceLocator.TryResolve(out ring);
        Temper = DrawTemper();
        Forget();
        Hand.Begin(Temper);
        tree.Begin(Temper.Tree);
        var ticks = ServiceLocator.Resolve<IGameplayTimeService>().OnGameTick;
        thinking = new CompositeDisposable(ticks.Take(1).Subscribe(this, _ => BeginToPlay()), ticks.Subscribe(this, Think));
    }

    /// <summary>Also stops the character, which would walk on otherwise.</summary>
    protected override void Disabled()
    {
        thinking?.Dispose();
        Mood.End();
        trail.End();
        tree.End();
        Forget();
        playerEntity.NavMeshAgent.ClearPath();
        Body.ResetInputImmediate();
    }

    /// <summary>Starts the timers with the first game tick, so that they don't run out while players are still loading.</summary>
    private void BeginToPlay()
    {
        Mood.Begin(Temper);
        trail.Begin();
        PauseThrowing();
    }

    private bool IsFarFromRing(Vector3 place, float metres) =>
        Vector3Extension.Distance(place, ring!.CurrentSafeZonePosition) < ring.CurrentRadius.Value - metres;

    private BotTemper DrawTemper()
    {
        var heroClass = ServiceLocator.TryResolve<IItemRepository>(out var items)
            && items.TryGetValue(playerEntity.PlayerLoadOutData.Value?.CharacterItemId ?? "", out var item)
            && item is CharacterItemData hero ? hero.HeroClass : HeroClass.Balanced;
        var tempers = World.Assets.All<BotTemper>();
        var left = Random.Fraction() * tempers.Sum(temper => temper.Weights.GetValueOrDefault(heroClass));
        return tempers.FirstOrDefault(temper => (left -= temper.Weights.GetValueOrDefault(heroClass)) < 0) ?? tempers[^1];
    }

    private void Think(double length)
    {
        TickLength = (float)length;
        if (ring is not null)
            Body.Observe(ring);

        if (Body.IsActionDisabled)
            return;

        if (--lookIn <= 0)
        {
            lookIn = LookInterval;
            if (Body.BotType.Value == BotBehaviourType.PlayerBot)
                LookAround();
            else
                Forget();
        }

        tree.Tick();
    }

    private void LookAround()
    {
        // A player who leaves the match is not eliminated, and the pooled character stays where it was.
        if (Enemy is { IsSpawned: false })
            Forget();

        // A bot that is hit looks for its attacker at any distance.
        var left = playerEntity.Health.Value + playerEntity.Armour.Value;
        alertFor = left < strength ? Memory : alertFor - 1;
        strength = left;

        var target = IsEnemyInSight ? Enemy : null;
        IsEnemyInSight = Enemy is not null && CanSee(Enemy);
        if (Body.TryGetNearestTemplate(ServiceLocator.Resolve<InstancesManager<BotBehaviour>>().Instances, out var nearest, canSee)
            && (!IsEnemyInSight || DistanceTo(nearest) * Loyalty < DistanceTo(Enemy!)))
        {
            Enemy = nearest;
            IsEnemyInSight = true;
        }

        if (IsEnemyInSight)
        {
            trail.Leave();
            EnemyLastSeen = Enemy!.Position;
            rememberFor = Memory;
            if (Enemy != target)
                Hand.Notice(EnemyLastSeen);
        }
        else if (Enemy is not null && (--rememberFor <= 0 || !Enemy.PlayerEntity.IsAlive.Value))
        {
            Forget();
        }

        if (!IsEnemyInSight)
            trail.Look();

        // Ignores pick-ups that the ring will soon reach.
        Wanted = !IsEnemyInSight && needs.Find() is { } found && StayInside(found.Position) == found.Position ? found : null;
    }

    private void Forget()
    {
        Enemy = null;
        Wanted = null;
        IsEnemyInSight = false;
        alertFor = 0;
    }

    private bool CanSee(BotBehaviour other) =>
        other != Body
        && !other.IsInCover
        && other.PlayerEntity.IsAlive.Value
        && (alertFor > 0 || other == Enemy || DistanceTo(other) < Sight || IsFiredAtBy(other))
        && IsOpen(Position, other.Position);

    /// <summary>Whether the other one fires at the bot, even if it misses.</summary>
    private bool IsFiredAtBy(BotBehaviour other) =>
        other.PlayerEntity.IsAttacking.Value
        && DistanceTo(other) < other.PlayerEntity.WeaponManager.WeaponRange
        && Vector3.Dot(other.PlayerEntity.Object.Forward, (Position - other.Position).Flat().Unit()) > Meant;

    private float DistanceTo(BotBehaviour other) => Vector3Extension.Distance(Position, other.Position);
}
