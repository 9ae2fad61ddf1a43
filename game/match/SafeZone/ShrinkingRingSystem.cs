using Borvane.Game.Abilities;
using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>
/// The ring that shrinks the safe zone and damages characters outside of it. Its object is at the middle of the first circle.
/// </summary>
public sealed class ShrinkingRingSystem : NetworkComponent, IShrinkingRing
{
    private const float NAVMESH_SAMPLE_MAX_DISTANCE = 5;
    private const float SendEvery = 0.1f;

    private readonly ReactivePropertySync<Vector2> currentCenter = new(interval: SendEvery);
    private readonly ReactivePropertySync<float> currentRadius = new(interval: SendEvery);
    private readonly ReactivePropertySync<Vector2> nextCenter = new(interval: SendEvery);
    private readonly ReactivePropertySync<float> nextRadius = new(interval: SendEvery);
    private readonly ReactivePropertySync<float> timeTillShrink = new(interval: SendEvery);
    private readonly ReactivePropertySync<int> round = new(interval: SendEvery);
    private readonly NetworkCall resetServer = new(CallKind.Server);
    private readonly SerialDisposable gameTick = new();
    private ShrinkingRingModel? model;

    /// <summary>The source of the ring's damage. It is on the same object, so that the ring can be found from it.</summary>
    public required AbilitySystemCharacter AbilitySystemCharacter { get; init; }

    public required ShrinkingSafeZoneConfigList ShrinkingSafeZoneConfigList { get; init; }

    public required float RingBeginningRadius { get; init; }

    public float RingFinalRadius { get; init; }

    public ShrinkingRingData? ShrinkingRingData { get; init; }

    public Vector3 CurrentSafeZonePosition { get; set; }

    public Vector3 NextSafeZonePosition { get; set; }

    public bool IsShrinking { get; set; }

    public IReadOnlyReactiveProperty<Vector2> CurrentCenter => currentCenter;

    public IReadOnlyReactiveProperty<float> CurrentRadius => currentRadius;

    public IReadOnlyReactiveProperty<Vector2> NextCenter => nextCenter;

    public IReadOnlyReactiveProperty<float> NextRadius => nextRadius;

    public IReactiveProperty<float> TimeTillShrink => timeTillShrink;

    public IReactiveProperty<int> Round => round;

    public void UpdateCurrentRingData(Vector2 currentCenter, float currentRadius)
    {
        this.currentCenter.Value = currentCenter;
        this.currentRadius.Value = currentRadius;
    }

    public void UpdateNextRingData(Vector2 nextCenter, float nextRadius)
    {
        this.nextCenter.Value = nextCenter;
        this.nextRadius.Value = nextRadius;
    }

    public void RandomizeSafeZone(ShrinkingSafeZoneConfig config, float previousRadius, Vector2 previousCenter, out float newRadius, out Vector2 newPosition)
    {
        var lost = previousRadius * config.shrinkPercentageOfPreviousRadius / 100;
        newRadius = previousRadius - lost;
        var candidate = previousCenter + MathUtility.RandomUnitVector2() * lost * config.centerOffsetDistributionCurve.Roll();
        newPosition = World.Navigation?.NearestPoint(new(candidate.X, 0, candidate.Y), NAVMESH_SAMPLE_MAX_DISTANCE, out var walkable) == true
            ? new(walkable.X, walkable.Z)
            : previousCenter;
    }

    /// <summary>Restarts with the largest circle.</summary>
    public void ResetServer()
    {
        if (IsServer)
            model?.ServerInitialization();
        else
            resetServer.Send();
    }

    protected override void Register(NetworkMembers members)
    {
        members.Add(currentCenter, currentRadius, nextCenter, nextRadius, timeTillShrink, round);
        members.Add(resetServer, ResetServer);
    }

    protected override void Created()
    {
        ServiceLocator.Register<IShrinkingRing>(this);
        currentCenter.Listen(this, center => CurrentSafeZonePosition = new(center.X, 0, center.Y));
        nextCenter.Listen(this, center => NextSafeZonePosition = new(center.X, 0, center.Y));
    }

    protected override void Destroyed() => ServiceLocator.Unregister<IShrinkingRing>(this);

    protected override void ServerStarted()
    {
        model = new ShrinkingRingModel(this, Position, AbilitySystemCharacter, ShrinkingSafeZoneConfigList);
        gameTick.Disposable = ServiceLocator.Resolve<IGameplayTimeService>().OnGameTick.Subscribe(this, length => model.ServerUpdate((float)length, this));
        model.ServerInitialization();
    }

    protected override void ServerStopped() => gameTick.Disposable = null;
}
