using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>The match is played until an end condition is met or its time is up.</summary>
public sealed class InGameMatchState(ServerMatchConfig matchConfig) : IServerMatchState
{
    private readonly MatchStateEvents matchStateEvents = ServiceLocator.Resolve<MatchStateEvents>();

    public ServerMatchState GetStateType() => ServerMatchState.InGame;

    public IObservable<ServerMatchState> OnEnter()
    {
        ReportWhoStayedAway();
        return World.Current.After(matchConfig.MaxMatchDurationSeconds).AsUnit()
            .Merge(matchStateEvents.EndMatchEvent)
            .Take(1)
            .Select(_ => ServerMatchState.EndGame);
    }

    /// <summary>Reports the players who have not entered the match. Those who are still loading the map are too late.</summary>
    private static void ReportWhoStayedAway()
    {
        if (!ServiceLocator.TryResolve<IMatchmakingAdminApiService>(out var backend))
            return;

        World.Current.Log.Info("Reporting players that did not join");
        var lobby = ServiceLocator.Resolve<MatchMakingModel>();
        var match = ServiceLocator.Resolve<MatchSessionModel>().MatchGuid.Value;
        foreach (var seat in lobby.PlayerSessions)
        {
            if (!lobby.ConnectedPlayers.Any(player => player.HasEntered && player.PlayerId.Value == seat.PlayerId))
                backend.ReportPlayerLeft(match, seat.PlayerId);
        }
    }
}
