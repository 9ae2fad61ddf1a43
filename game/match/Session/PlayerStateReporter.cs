using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>Tells the backend which players have left a running match.</summary>
public sealed class PlayerStateReporter : NetworkComponent
{
    private readonly CompositeDisposable disposable = [];
    private MatchSessionModel matchSessionModel = null!;
    private IMatchmakingAdminApiService? matchmakingAdminApiService;

    protected override void ServerStarted()
    {
        matchSessionModel = ServiceLocator.Resolve<MatchSessionModel>();
        if (!ServiceLocator.TryResolve(out matchmakingAdminApiService))
            return;

        matchSessionModel.PlayersInMatch.Removed.Where(removed => removed.Value is { IsHumanPlayer: true, NetworkObject.OutlivesOwner: false })
            .Listen(this, disposable, removed => Check(removed.Value.PlayerId.Value, removed.Value.Owner));
        matchSessionModel.ConnectionsInMatch.Removed.Listen(this, disposable, removed => CheckWinner(removed.Value));
        matchSessionModel.SpectatorsInMatch.Removed.Listen(this, disposable, removed => Check(removed.Value.SpectatorId, removed.Value.Owner));
    }

    protected override void ServerStopped() => disposable.Clear();

    /// <summary>The character of a winner who has left stays in the match.</summary>
    private void CheckWinner(Connection connection)
    {
        if (matchSessionModel.PlayersInMatch.FirstOrDefault(player => player.Owner == connection) is { } winner)
            Check(winner.PlayerId.Value, connection);
    }

    /// <summary>Reports a player who has disconnected. One who is still connected has only died.</summary>
    private void Check(string? playerId, Connection? connection)
    {
        if (connection is { IsActive: true })
            return;

        matchmakingAdminApiService!.ReportPlayerLeft(matchSessionModel.MatchGuid.Value, playerId);

        // Players who have a seat but are missing when play begins are reported as well: don't report this one twice.
        var seats = ServiceLocator.Resolve<MatchMakingModel>().PlayerSessions;
        if (seats.FirstOrDefault(seat => seat.PlayerId == playerId) is { } seat)
            seats.Remove(seat);
    }
}
