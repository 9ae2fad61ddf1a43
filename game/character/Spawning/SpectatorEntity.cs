using Borvane.Game.Core;

namespace Borvane.Game.Character;

/// <summary>A player who watches: after a death, or from the beginning.</summary>
public sealed class SpectatorEntity : NetworkComponent
{
    private readonly ReactiveProperty<PlayerEntity?> trackedPlayerEntity = new();

    public string SpectatorId { get; private set; } = "";

    /// <summary>Whom the player watches.</summary>
    public IReadOnlyReactiveProperty<PlayerEntity?> TrackedPlayerEntity => trackedPlayerEntity;

    public void SetSpectatorId(string id) => SpectatorId = id;

    /// <summary>Only somebody who lives is followed.</summary>
    public void SetTrackedTarget(PlayerEntity? target)
    {
        if (target is { IsAlive.Value: true })
            trackedPlayerEntity.Value = target;
    }

    public void SetWinner(PlayerEntity winner) => trackedPlayerEntity.Value = winner;

    protected override void ServerStopped()
    {
        ServiceLocator.Resolve<MatchSessionModel>().SpectatorsInMatch.Remove(this);
        SpectatorId = "";
        trackedPlayerEntity.Value = null;
    }
}
