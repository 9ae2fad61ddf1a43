using Borvane.Game.Abilities;
using Borvane.Game.Core;

namespace Borvane.Game.Combat;

/// <summary>
/// Spawns the projectiles of a character's shots and keeps their copies in sync: the server's authoritative ones, the owner's
/// predicted ones and those that other players see.
/// </summary>
public sealed class ProjectileManager : NetworkComponent, IProjectileManager
{
    private const uint EXPIRED_PROJECTILE_TICK = 30;

    /// <summary>
    /// Round trips to wait in addition: the server's confirmation only arrives when lost packets before it have been sent again,
    /// and may be lost itself.
    /// </summary>
    private const float ExtraRoundTrips = 5;

    private readonly Dictionary<ProjectileId, Projectile> predictedProjectiles = [];
    private readonly Dictionary<ProjectileId, Projectile> nonPredictedProjectiles = [];
    private readonly Dictionary<ProjectileId, Projectile> serverProjectiles = [];
    private readonly List<Projectile> expired = [];
    private readonly NetworkCall<ProjectileSpawn> spawned = new(CallKind.Observers);
    private readonly NetworkCall<ProjectileEnd> despawned = new(CallKind.Observers);
    private ICharacterRollbackManager characterRollbackManager = null!;
    private IDisposable? cleaning;

    /// <summary>All copies that fly on this peer.</summary>
    public int Count => predictedProjectiles.Count + nonPredictedProjectiles.Count + serverProjectiles.Count;

    public static uint GetProjectileTick(AbilitySystemCharacter owner) => owner.LastReplicateTick;

    public void SpawnProjectile(in Shot shot)
    {
        var isHostOwner = IsOwner && IsServer;
        // A host's own shots need no predicted copy.
        if (isHostOwner && shot.Caster.IsPredicted)
            return;

        var role = isHostOwner ? ProjectilePredictionType.Host
            : shot.Caster.IsPredicted ? ProjectilePredictionType.Predicted
            : ProjectilePredictionType.Server;
        var ability = NetworkedScriptableObjects.Instance!.FindAbilityId(shot.Ability.WeaponAbility);
        var id = new ProjectileId(shot.ProjectileIndex, shot.Caster.ObjectId, ability, shot.Tick);
        if (nonPredictedProjectiles.ContainsKey(id))
            return;

        var projectile = Take(shot.Ability.ProjectileData, asServer: !shot.Caster.IsPredicted);
        if (role == ProjectilePredictionType.Predicted)
        {
            Keep(predictedProjectiles, id, projectile);
        }
        else
        {
            spawned.Send(new(
                NetworkObject,
                shot.Caster.Position,
                shot.Caster.AbilityPosition,
                shot.Orientation.ToEuler(),
                id,
                shot.TeamId,
                shot.Ability.ProjectileData,
                shot.TargetPosition,
                shot.ParabolicDistance));
            Keep(serverProjectiles, id, projectile);
        }

        projectile.Initialize(shot, id, role, this, characterRollbackManager);
    }

    public void DespawnProjectile(Projectile projectile, DespawnReason despawnReason, Vector3 despawnPosition)
    {
        // The other copies stay until the server reports the end.
        if (projectile.Prediction is not (ProjectilePredictionType.Server or ProjectilePredictionType.Host))
            return;

        serverProjectiles.Remove(projectile.ProjectileId);
        despawned.Send(new(projectile.ProjectileId, despawnReason, despawnPosition));
        Return(projectile);
    }

    protected override void Register(NetworkMembers members) => members
        .Add(spawned, TargetSpawnProjectile)
        .Add(despawned, TargetDespawnProjectile);

    protected override void NetworkStarted() => characterRollbackManager = ServiceLocator.Resolve<ICharacterRollbackManager>();

    protected override void ClientStarted() =>
        cleaning = ServiceLocator.Resolve<IGameplayTimeService>().OnPostTick.Subscribe(this, _ => DropMispredictions());

    protected override void ClientStopped()
    {
        cleaning?.Dispose();
        cleaning = null;
    }

    protected override void NetworkStopped()
    {
        ReturnAll(predictedProjectiles);
        ReturnAll(nonPredictedProjectiles);
        ReturnAll(serverProjectiles);
    }

    private void TargetSpawnProjectile(ProjectileSpawn shot)
    {
        var rotation = Rotations.FromEuler(shot.OrientationEuler);
        if (IsOwner)
        {
            if (predictedProjectiles.TryGetValue(shot.ProjectileId, out var predicted))
            {
                predicted.Reconcile(shot.StartPosition, rotation, shot.ProjectileData);
                return;
            }

            if (IsServer)
                return;

            Log.Error($"[Spawn] Reconcile non-predicted projectile id {shot.ProjectileId.Tick} at tick {Time!.LocalTick}", this);
        }

        var projectile = Take(shot.ProjectileData, asServer: false);
        Keep(nonPredictedProjectiles, shot.ProjectileId, projectile);
        projectile.InitializeNonPredicted(shot, rotation, this);
    }

    private void TargetDespawnProjectile(ProjectileEnd end)
    {
        End(predictedProjectiles, end);
        End(nonPredictedProjectiles, end);
    }

    private void End(Dictionary<ProjectileId, Projectile> copies, ProjectileEnd end)
    {
        if (!copies.Remove(end.ProjectileId, out var projectile))
            return;

        projectile.DespawnFromServer(end.DespawnReason, end.DespawnPosition);
        Return(projectile);
    }

    private void DropMispredictions()
    {
        if (predictedProjectiles.Count == 0)
            return;

        expired.Clear();
        var patience = EXPIRED_PROJECTILE_TICK + (uint)(ExtraRoundTrips * Time!.RoundTripTime / 1000f / Time.TickDelta);
        foreach (var (id, projectile) in predictedProjectiles)
        {
            if (!projectile.HasReconciled && projectile.Caster is { } caster && id.Tick + patience < caster.LastReplicateTick)
                expired.Add(projectile);
        }

        foreach (var projectile in expired)
        {
            Log.Error($"[Spawn] Destroy for projectile tick {projectile.ProjectileId.Tick} misprediction at frame {World.Clock.FrameCount}", this);
            projectile.DespawnMisprediction();
            predictedProjectiles.Remove(projectile.ProjectileId);
            Return(projectile);
        }
    }

    private void Keep(Dictionary<ProjectileId, Projectile> copies, ProjectileId id, Projectile projectile)
    {
        // If an id is used twice, nothing else would remove the first copy.
        if (copies.Remove(id, out var earlier))
            Return(earlier);

        copies[id] = projectile;
    }

    private Projectile Take(ProjectileData data, bool asServer)
    {
        var template = data.NetworkPrefab ?? throw new InvalidOperationException($"Projectile '{data.AssetName}' has no NetworkPrefab.");
        return Network!.Pool.Retrieve(template, asServer).Get<Projectile>()!;
    }

    private void Return(Projectile projectile) => Network!.Pool.Store(
        projectile.Object,
        projectile.Object.Template!,
        projectile.Prediction is ProjectilePredictionType.Server or ProjectilePredictionType.Host);

    private void ReturnAll(Dictionary<ProjectileId, Projectile> copies)
    {
        foreach (var projectile in copies.Values)
            Return(projectile);

        copies.Clear();
    }
}
