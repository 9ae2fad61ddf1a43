using System.Runtime.InteropServices;
using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Core;

namespace Borvane.Game.Combat;

/// <summary>
/// One peer's copy of a shot or a throw. The server's copy decides what is hit, with all characters rewound to where the shooter
/// saw them. The owner's copy predicts this; the other copies only fly.
/// </summary>
public sealed partial class Projectile : Component
{
    internal const float COLLISION_WIDTH = 0.01f;
    private const float ArcTolerance = 0.1f;

    private readonly ReactiveProperty<ProjectileState> state = new();
    private readonly ReactiveProperty<float> timer = new();

    /// <summary>
    /// The shooter and the characters that have evaded the projectile. Ignored in collision tests, as it may still be inside
    /// them.
    /// </summary>
    private readonly List<SceneObject> passed = [];
    private Life life;

    /// <summary>Raised with the reason and the position when the projectile ends. Its listeners are removed then.</summary>
    public event Action<DespawnReason, Vector3>? OnDespawn;

    public float ProjectileRadius { get; init; } = 0.1f;

    /// <summary>Projectiles pass through characters with this tag.</summary>
    public GameplayTag? EvadeProjectileTag { get; init; }

    public ProjectileData ProjectileData { get; private set; } = null!;

    public ProjectileId ProjectileId { get; private set; }

    public ProjectilePredictionType Prediction { get; private set; }

    /// <summary>The character that fired it; null for a copy that only shows the shot.</summary>
    public AbilitySystemCharacter? Caster => life.Caster;

    /// <summary>Where the caster stood when it was fired.</summary>
    public Vector3 CasterPosition { get; private set; }

    public string AbilityId => life.AbilityId ?? "";

    public int TeamId => life.TeamId ?? Constants.TEAM_ID_NONE;

    public float CriticalChance { get; private set; }

    public float CriticalMultiplier { get; private set; }

    public float CurrentSpeed { get; private set; }

    public ParabolicData Parabola { get; private set; }

    public DespawnReason DespawnReason => life.DespawnReason;

    public Vector3 DespawnPosition => life.DespawnPosition;

    /// <summary>Whether the server has confirmed the owner's copy.</summary>
    public bool HasReconciled => life.HasReconciled;

    public IReadOnlyReactiveProperty<ProjectileState> State => state;

    /// <summary>Seconds until it explodes.</summary>
    public IReadOnlyReactiveProperty<float> Timer => timer;

    /// <summary>Seconds of flight.</summary>
    public float Lifetime => ProjectileData.MovementType == ProjectileMovementType.Parabolic
        ? Parabola.TotalDistance / ProjectileData.Speed
        : ProjectileData.Lifetime;

    /// <summary>Whether it can hit something in flight. Thrown projectiles and those with a detonation time can't.</summary>
    public bool CheckForCollisionAtStart =>
        ProjectileData.DetonationTime == 0 && ProjectileData.MovementType == ProjectileMovementType.Linear;

    public Vector3 ViewStartPosition => Caster is { } caster ? caster.AbilityPosition : life.AbilityPosition;

    /// <summary>
    /// The server tick that the shooter sees by now. Computed from the time of the shot, as a dead shooter sends no more input.
    /// </summary>
    private ViewTick Seen => life.SeenAtStart with { Tick = life.SeenAtStart.Tick + World.Ticks.Tick - life.StartTick };

    /// <summary>Starts a copy that has a caster.</summary>
    public void Initialize(
        in Shot shot,
        ProjectileId projectileId,
        ProjectilePredictionType predictionType,
        IProjectileManager projectileManager,
        ICharacterRollbackManager rollbackManager)
    {
        var caster = shot.Caster;
        var ability = shot.Ability;
        Start(caster.AbilityPosition, shot.Orientation, shot.TargetPosition, shot.ParabolicDistance, projectileId, ability.ProjectileData, projectileManager);
        life.Caster = caster;
        CasterPosition = caster.Position;
        life.AbilityId = ability.WeaponAbility.Id.Id;
        CriticalChance = shot.CriticalChance;
        CriticalMultiplier = shot.CriticalMultiplier;
        life.TeamId = shot.TeamId;
        Prediction = predictionType;
        life.SeenAtStart = caster.LastClientTick;
        life.StartTick = World.Ticks.Tick;
        passed.Add(caster.Object);
        life.Effect = caster.MakeOutgoingSpec(ability.ProjectileData.ProjectileEffect, 1);
        life.ChecksForCollision = CheckForCollisionAtStart;
        life.RollbackManager = rollbackManager;
        BeginTicking();
        if (predictionType is not ProjectilePredictionType.Server)
            InitProjectileView();

        CheckMuzzle();
    }

    /// <summary>Starts a copy that only shows a shot.</summary>
    public void InitializeNonPredicted(in ProjectileSpawn shot, Quaternion rotation, IProjectileManager projectileManager)
    {
        Start(shot.StartPosition, rotation, shot.TargetPosition, shot.ParabolicDistance, shot.ProjectileId, shot.ProjectileData, projectileManager);
        Prediction = ProjectilePredictionType.NonPredicted;
        CasterPosition = shot.CasterPosition;
        life.TeamId = shot.TeamId;
        BeginTicking();
        InitProjectileView();
    }

    public void DespawnMisprediction() => DespawnFromServer(DespawnReason.MisPrediction, Position);

    public void DespawnFromServer(DespawnReason reason, Vector3 position)
    {
        life.DespawnReason = reason;
        life.DespawnPosition = position;
    }

    public void DestroySelf() => ReadyToDespawn(DespawnReason.Expire);

    protected override void Disabled()
    {
        // Removed in flight, as when the shooter leaves the match.
        if (DespawnReason == DespawnReason.None)
            life.DespawnPosition = Position;

        RaiseDespawn();
        life.Ticking?.Dispose();
        life = default;
        passed.Clear();
        state.Value = ProjectileState.None;
        timer.Value = 0;
    }

    private void Start(
        Vector3 position, Quaternion rotation, Vector3 target, float distance, ProjectileId id, ProjectileData data, IProjectileManager manager)
    {
        life = new() { Manager = manager };
        timer.Value = 0;
        PlaceAt(position, rotation);
        ProjectileData = data;
        ProjectileId = id;
        Parabola = new() { StartPosition = position, EndPosition = target, TotalDistance = distance };
        CurrentSpeed = data.Speed;
        state.Value = ProjectileState.Alive;
    }

    private void PlaceAt(Vector3 position, Quaternion rotation)
    {
        Position = position;
        Rotation = rotation;
        life.AbilityPosition = position;
        life.AbilityRotation = rotation;
    }

    private void BeginTicking() => life.Ticking = ServiceLocator.Resolve<IGameplayTimeService>().OnGameTick.Subscribe(this, OnTick);

    /// <summary>Hits a wall that the muzzle pokes through.</summary>
    private void CheckMuzzle()
    {
        if (!life.ChecksForCollision || Caster is not { } caster)
            return;

        var from = new Vector3(caster.Position.X, Position.Y, caster.Position.Z);
        var length = Vector3.Distance(from, Position) + ProjectileRadius + COLLISION_WIDTH;
        if (World.Shapes.Raycast(from, Object.Forward, length, ProjectileData.CollisionMask, out var hit, caster.Object)
            && CheckCollision(hit.Shape) is var reason and not DespawnReason.None)
            ReadyToDespawn(reason);
    }

    private void InitProjectileView()
    {
        if (ServiceLocator.TryResolve<PlayerManager>(out var players)
            && players?.TrackedEntity.Value is { } tracked
            && tracked.IsAlive.Value
            && Vector3.DistanceSquared(tracked.Position, Position) <= Constants.VISUAL_CULL_DISTANCE_SQUARE
            && ServiceLocator.TryResolve<IProjectileViews>(out var views))
            views.Show(this);
    }

    private void OnTick(double delta)
    {
        if (state.Value == ProjectileState.Detonating)
        {
            CountDown((float)delta);
            return;
        }

        if (DespawnReason != DespawnReason.None || state.Value != ProjectileState.Alive)
            return;

        var origin = Position;
        var (direction, distance) = GetNextPosition((float)delta);
        if (distance <= 0)
        {
            if (ProjectileData.DetonationTime <= 0)
                ReadyToDespawn(DespawnReason.Expire);
            else
                InitDetonation();

            return;
        }

        // A projectile that flies downwards ends at the ground.
        var toGround = life.ChecksForCollision && direction.Y < 0 ? origin.Y / -direction.Y : float.PositiveInfinity;
        var hitsGround = distance >= toGround;
        distance = MathF.Min(distance, toGround);

        var hit = default(ShapeHit);
        var hasHit = life.ChecksForCollision && Cast(origin, direction, distance, out hit);
        if (hasHit)
            distance = hit.Distance + ProjectileRadius;

        Position += direction * distance;
        Object.Forward = direction;
        life.DistTravelled += distance;
        if (hasHit)
        {
            if (CheckCollision(hit.Shape) is var reason and not DespawnReason.None)
                ReadyToDespawn(reason);
        }
        else if (hitsGround)
        {
            ReadyToDespawn(DespawnReason.HitEnvironment);
        }
        else if (ProjectileData.MovementType == ProjectileMovementType.Linear && life.DistTravelled >= ProjectileData.Range)
        {
            ReadyToDespawn(DespawnReason.Expire);
        }

        if (DespawnReason == DespawnReason.None)
            life.TickElapsed++;
    }

    private (Vector3 Direction, float Distance) GetNextPosition(float delta)
    {
        if (ProjectileData.MovementType == ProjectileMovementType.Linear)
            return (Object.Forward, MathF.Min(CurrentSpeed * delta, ProjectileData.Range - life.DistTravelled));

        var lifetime = Lifetime;
        Parabola = Parabola with { Delta = MathF.Min(Parabola.Delta + delta, lifetime) };
        if (Parabola.Delta >= lifetime)
            return (Object.Forward, 0);

        var way = ArcPoint(Parabola.Delta / lifetime) - Position;
        var distance = MathF.Min(way.Length(), Parabola.TotalDistance - life.DistTravelled);
        CurrentSpeed = distance / delta;
        return (way.Unit(), distance);
    }

    private Vector3 ArcPoint(float part) =>
        MathUtility.ParabolaSteps(Parabola.StartPosition, Parabola.EndPosition, ProjectileData.ArcHeight, part, ArcTolerance);

    private bool Cast(Vector3 origin, Vector3 direction, float distance, out ShapeHit hit)
    {
        life.RollbackManager!.Rollback(Seen, Caster!.NetworkObject!);
        try
        {
            return World.Shapes.SphereCast(
                origin, direction, ProjectileRadius, distance + COLLISION_WIDTH, ProjectileData.CollisionMask, out hit, CollectionsMarshal.AsSpan(passed));
        }
        finally
        {
            life.RollbackManager.Return();
        }
    }

    private void InitDetonation()
    {
        state.Value = ProjectileState.Detonating;
        Position = Parabola.EndPosition;
        life.DespawnPosition = Position;
        timer.Value = ProjectileData.DetonationTime;
    }

    private void CountDown(float delta)
    {
        timer.Value -= delta;
        if (timer.Value > 0)
            return;

        if (life.RollbackManager is not null)
            Blast();

        state.Value = ProjectileState.Detonated;
        ReadyToDespawn(DespawnReason.Expire);
    }

    private void ReadyToDespawn(DespawnReason reason)
    {
        DespawnFromServer(reason, Position);
        life.Manager?.DespawnProjectile(this, reason, Position);
        RaiseDespawn();
    }

    private void RaiseDespawn()
    {
        var listeners = OnDespawn;
        OnDespawn = null;
        listeners?.Invoke(DespawnReason, DespawnPosition);
    }

    /// <summary>The state of one flight. It is reset before the pooled projectile is used again.</summary>
    private struct Life
    {
        public IProjectileManager? Manager;
        public ICharacterRollbackManager? RollbackManager;
        public IDisposable? Ticking;
        public AbilitySystemCharacter? Caster;
        public string? AbilityId;
        public int? TeamId;
        public GameplayEffectSpec? Effect;
        public ViewTick SeenAtStart;
        public uint StartTick;
        public Vector3 AbilityPosition;
        public Quaternion AbilityRotation;
        public float DistTravelled;
        public uint TickElapsed;
        public bool ChecksForCollision;
        public bool HasReconciled;
        public DespawnReason DespawnReason;
        public Vector3 DespawnPosition;
    }
}
