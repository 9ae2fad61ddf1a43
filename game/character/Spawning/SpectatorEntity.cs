using Borvane.Game.Core;

namespace Borvane.Game.Character;

/// <summary>
/// A player who watches, after its death or from the beginning. The server chooses the character to follow, and another when
/// that one dies. The player can also change to another.
/// </summary>
public sealed class SpectatorEntity : NetworkComponent
{
    private const int Previous = -1;
    private const int Next = 1;

    private readonly ReactiveProperty<PlayerEntity?> trackedTargetRx = new();
    private readonly ReactivePropertySync<string?> trackedPlayerId = new("");
    private readonly NetworkCall<int> cmdGetNextAvailableTarget = new(CallKind.Server);
    private readonly ReactiveProperty<string?> spectatorId = new();
    private readonly ReactiveProperty<PlayerEntity?> trackedPlayerEntity = new();
    private readonly CompositeDisposable serverDisposables = [];
    private readonly CompositeDisposable clientDisposables = [];
    private MatchSessionModel matchSessionModel = null!;
    private ActionMap<InputAction>? player;

    /// <summary>The index among the match's players at which the next search starts.</summary>
    private int trackedIndex;

    public string? SpectatorId => spectatorId.Value;

    /// <summary>On the client that watches: the character that it follows, once that has spawned.</summary>
    public IReadOnlyReactiveProperty<PlayerEntity?> TrackedPlayerEntity => trackedPlayerEntity;

    private IList<PlayerEntity> Players => matchSessionModel.PlayersInMatch;

    public void SetSpectatorId(string id) => spectatorId.Value = id;

    /// <summary>On the server: follows a character, if it is alive and in the match.</summary>
    public void SetTrackedTarget(PlayerEntity? target)
    {
        if (target is not { IsAlive.Value: true })
            return;

        var index = Players.IndexOf(target);
        trackedIndex = Math.Max(0, index);
        if (index >= 0)
            trackedTargetRx.Value = target;
    }

    public void SetWinner(PlayerEntity? winner)
    {
        if (winner is not null)
            trackedTargetRx.Value = winner;
    }

    /// <summary>Called by the owner to follow another character, by its offset in the list of players.</summary>
    public void CmdGetNextAvailableTarget(int offset) => cmdGetNextAvailableTarget.Send(offset);

    /// <summary>
    /// On the server: follows the next living character, from where the last search ended. If there is none, it keeps the current
    /// one.
    /// </summary>
    public void GetNextAvailableTarget(int offset)
    {
        var count = Players.Count;
        for (var tries = 0; tries < count; tries++)
        {
            trackedIndex = (int)((trackedIndex % (long)count + count) % count);
            var candidate = Players[trackedIndex];
            if (candidate != trackedTargetRx.Value && candidate.IsAlive.Value)
            {
                trackedTargetRx.Value = candidate;
                return;
            }

            trackedIndex = unchecked(trackedIndex + offset);
        }
    }

    protected override void Register(NetworkMembers members) =>
        members.Add(trackedPlayerId).Add(cmdGetNextAvailableTarget, GetNextAvailableTarget);

    protected override void Created() => matchSessionModel = ServiceLocator.Resolve<MatchSessionModel>();

    protected override void ServerStarted()
    {
        matchSessionModel.PlayerEntitySpawnCompleted.CombineLatest(trackedTargetRx, (isComplete, target) => isComplete && target is null)
            .WhereTrue()
            .Listen(this, serverDisposables, _ => FollowAnybody());
        trackedTargetRx.Listen(this, serverDisposables, Tell);
        trackedTargetRx.Select(target => target?.IsAlive ?? Observable.Return(false))
            .Switch()
            .CombineLatest(matchSessionModel.PlayerEntitySpawnCompleted, (isAlive, isComplete) => isComplete && !isAlive)
            .WhereTrue()
            .Listen(this, serverDisposables, _ => GetNextAvailableTarget(Next));

        // A player who leaves is not eliminated, and the pooled character may soon belong to another player.
        matchSessionModel.PlayersInMatch.Removed.Where(removed => removed.Value == trackedTargetRx.Value)
            .Listen(this, serverDisposables, _ => GetNextAvailableTarget(Next));
    }

    protected override void ClientOwnershipChanged()
    {
        clientDisposables.Clear();
        // A player who has left the map is still connected for a moment.
        if (!IsOwner || !ServiceLocator.TryResolve<PlayerManager>(out var players))
            return;

        players.SpectatorEntity.Value = this;
        if (ServiceLocator.TryResolve<IStateEvents>(out var events) && !events.HasPlayerSpawned.Value)
        {
            events.JoinAsSpectator.Value = true;
            events.HasPlayerSpawned.Value = true;
        }

        ServiceLocator.TryResolve(out player);
        trackedPlayerId.CombineLatest(ServiceLocator.Resolve<InstancesManager<PlayerEntity>>().Instances.Counts, (id, count) => (id, count))
            .Listen(this, clientDisposables, change => Find(change.id, change.count));
    }

    protected override void Update()
    {
        if (IsServer && trackedTargetRx.Value is { IsDestroyed: false } target)
        {
            Position = target.Position;
            Rotation = target.Rotation;
        }

        if (player is null)
            return;

        if (player.Buttons.IsReleased(InputAction.Spectate_Previous))
            CmdGetNextAvailableTarget(Previous);
        else if (player.Buttons.IsReleased(InputAction.Spectate_Next))
            CmdGetNextAvailableTarget(Next);
    }

    protected override void ServerStopped()
    {
        matchSessionModel.SpectatorsInMatch.Remove(this);
        serverDisposables.Clear();
        ResetFields();
    }

    protected override void ClientStopped()
    {
        clientDisposables.Clear();
        if (ServiceLocator.TryResolve<PlayerManager>(out var players) && players.SpectatorEntity.Value == this)
            players.SpectatorEntity.Value = null;

        if (!IsServer)
            ResetFields();
    }

    private void FollowAnybody()
    {
        trackedIndex = Players.Count == 0 ? 0 : World.Random.Range(0, Players.Count);
        GetNextAvailableTarget(Next);
    }

    private void Tell(PlayerEntity? target)
    {
        trackedPlayerId.Value = target is { IsAlive.Value: true } ? target.PlayerId.Value : "";
        Log.Info($"[Spectator] Server tracked player id: {trackedPlayerId.Value} entity {target} for spectator {SpectatorId}", this);
    }

    private void Find(string? id, int count)
    {
        if (trackedPlayerEntity.Value is { IsSpawned: true } present && present.PlayerId.Value == id)
            return;

        var found = string.IsNullOrEmpty(id)
            ? null
            : ServiceLocator.Resolve<InstancesManager<PlayerEntity>>().Instances.FirstOrDefault(other => other.PlayerId.Value == id);
        trackedPlayerEntity.Value = found;
        Log.Info($"[Spectator] Client tracked player id: {id} CountChanged {count} Assigned {found}", this);
    }

    private void ResetFields()
    {
        trackedIndex = 0;
        player = null;
        spectatorId.Value = null;
        trackedPlayerEntity.Value = null;
        trackedTargetRx.Value = null;
        if (IsServer)
            trackedPlayerId.Value = null;
    }
}
