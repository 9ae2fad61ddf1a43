using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Core;

namespace Borvane.Game.Combat;

/// <summary>One character's throwable gadget. Owner and server aim by the same input, so both throw to the same place.</summary>
public sealed class GadgetProjectileAbilitySpec : GadgetAbilitySpec, IWeaponAbilitySpec
{
    private const int ARC_RESOLUTION = 10;
    private const float NAV_MESH_MAX_SAMPLE_DISTANCE = 10;

    /// <summary>Seconds for which a throw waits for input that is late.</summary>
    private const float LongestSilence = 0.25f;

    private readonly GadgetProjectileAbilityScriptableObject gadget;
    private readonly ReactiveProperty<bool> hitEnvironment = new();
    private readonly PlayerEntity? playerEntity;
    private readonly ProjectileManager? projectileManager;
    private (Vector3 Caster, Vector3 Aim, bool IsWayChecked) previous;
    private float arcDistance;

    public GadgetProjectileAbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
        : base(ability, owner, level, isActive)
    {
        gadget = (GadgetProjectileAbilityScriptableObject)ability;

        // A client may receive a spec before its owner. Such a spec is only displayed, never run.
        playerEntity = owner?.Object.GetInParents<PlayerEntity>();
        projectileManager = owner?.Object.GetInParents<ProjectileManager>();
    }

    public ProjectileData ProjectileData => gadget.ProjectileData;

    public AbstractAbilityScriptableObject WeaponAbility => gadget;

    public float AreaOfEffectRadius => gadget.ProjectileData.AreaOfEffectRadius;

    /// <summary>Where it would land.</summary>
    public Vector3 TargetPosition { get; private set; }

    /// <summary>Whether an obstacle is in the way of the throw.</summary>
    public IReadOnlyReactiveProperty<bool> HitEnvironment => hitEnvironment;

    public override bool CanActivateAbility()
    {
        var canActivate = base.CanActivateAbility();

        // The aim is shown also while there is nothing to throw.
        if (!canActivate && playerEntity is { IsClient: true })
            UpdateTargetPosition(doHitEnvironmentCheck: false);

        return canActivate;
    }

    public override IObservable<Unit> WindUpAbility() => playerEntity is { IsClient: true }
        ? base.WindUpAbility().Merge(Owner.AbilityTime.OnUpdate.TakeWhile(_ => IsWindingUp.Value).Select(_ =>
        {
            UpdateTargetPosition(doHitEnvironmentCheck: true);
            return Unit.Default;
        }))
        : base.WindUpAbility();

    public override IObservable<Unit> ActivateAbility() => Observable.Defer(() =>
    {
        UpdateTargetPosition(doHitEnvironmentCheck: true);
        if (hitEnvironment.Value)
        {
            CancelAbility();
            return Done;
        }

        // Keeps the target: the thrower may aim elsewhere before the gadget leaves the hand.
        var tick = Owner.LastReplicateTick;
        var target = TargetPosition;
        var distance = arcDistance;
        return base.ActivateAbility()
            .SelectMany(_ => WaitForRelease())
            .Select(_ =>
            {
                Throw(tick, target, distance);
                return Unit.Default;
            });
    });

    public override void EndAbility()
    {
        base.EndAbility();
        previous = default;
        AimDistance.Value = 0;
    }

    /// <summary>
    /// Limits the target to the gadget's range and to walkable ground, and checks whether an obstacle is in the way.
    /// </summary>
    public void UpdateTargetPosition(bool doHitEnvironmentCheck)
    {
        if (playerEntity is null)
            return;

        var caster = Owner.Position;
        var aim = playerEntity.CharacterControl.GetInputData.AttackPosition;
        if (caster.IsNear(previous.Caster) && aim.IsNear(previous.Aim) && (previous.IsWayChecked || !doHitEnvironmentCheck))
            return;

        previous = (caster, aim, doHitEnvironmentCheck);
        var wanted = MathUtility.LimitDistanceOfEndVector(caster, aim, gadget.MinCastDistance, gadget.MaxCastDistance);
        TargetPosition = Owner.World.Navigation?.NearestPoint(wanted, NAV_MESH_MAX_SAMPLE_DISTANCE, out var ground) == true ? ground : wanted with { Y = 0 };
        if (doHitEnvironmentCheck)
        {
            hitEnvironment.Value = MathUtility.ParabolicCollisionCheck(
                caster, TargetPosition, ProjectileData.ArcHeight, ARC_RESOLUTION, Layer.Mask.Environment, out arcDistance);
        }

        AimDistance.Value = Vector3.Distance(caster, TargetPosition with { Y = aim.Y });
    }

    /// <summary>
    /// Waits until the gadget leaves the hand. The thrower's own time stops when it dies; the match's time then releases the
    /// gadget, as it has been paid for.
    /// </summary>
    private IObservable<double> WaitForRelease()
    {
        var delay = gadget.NormalizedProjectileSpawnDelay;
        return ObservableTimer.TimerTick(Owner.AbilityTime, ObservableTimer.Seconds(delay))
            .Merge(ObservableTimer.TimerTick(ServiceLocator.Resolve<IGameplayTimeService>(), ObservableTimer.Seconds(delay + LongestSilence)))
            .Take(1);
    }

    private void Throw(uint tick, Vector3 target, float distance) =>
        projectileManager?.SpawnProjectile(new()
        {
            Caster = Owner,
            Ability = this,
            Orientation = Owner.AbilityOrientation,
            Tick = tick,
            TeamId = playerEntity!.TeamId.Value,
            CriticalChance = 1,
            CriticalMultiplier = 1,
            TargetPosition = target,
            ParabolicDistance = distance,
        });
}
