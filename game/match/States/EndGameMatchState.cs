using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>The results are shown, until everybody has left or had time to read them.</summary>
public sealed class EndGameMatchState(ServerMatchConfig matchConfig) : IServerMatchState
{
    public ServerMatchState GetStateType() => ServerMatchState.EndGame;

    public IObservable<ServerMatchState> OnEnter() => World.Current.After(matchConfig.MaxWaitingTimeForResults).AsUnit()
        .Merge(WaitForAllClientsToDisconnect())
        .Take(1)
        .Select(_ => ServerMatchState.Ended);

    public static IObservable<Unit> WaitForAllClientsToDisconnect()
    {
        var session = ServiceLocator.Resolve<MatchSessionModel>();
        return World.Current.Updates.AsUnit()
            .StartWith(Unit.Default)
            .Where(_ => session.SpectatorsInMatch.Count == 0 && !session.PlayersInMatch.Any(player => player.IsOwnerActive))
            .Take(1);
    }
}
