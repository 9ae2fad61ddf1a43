using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>No player is there yet. The first one opens the lobby.</summary>
public sealed class WaitingForPlayersState : IServerMatchState
{
    private const string MAX_PLAYER_KEY = "MaxPlayersInMatch";
    private readonly MatchMakingModel matchMaking = ServiceLocator.Resolve<MatchMakingModel>();

    public WaitingForPlayersState(ServerMatchConfig serverConfig) =>
        ServiceLocator.Resolve<MatchSessionModel>().MaxPlayerInMatch.Value = serverConfig.NoOfMaxPlayers;

    public static void RegisterMatchSessionData(GameSession gameSession)
    {
        var session = ServiceLocator.Resolve<MatchSessionModel>();
        session.MatchGuid.Value = gameSession.Name;
        var limits = gameSession.GameProperties.Where(property => property.Key == MAX_PLAYER_KEY).ToArray();
        if (limits.Length == 1 && int.TryParse(limits[0].Value, out var limit))
            session.MaxPlayerInMatch.Value = limit;
    }

    public static void RegisterGameSessionData(PlayerSession playerSession) =>
        ServiceLocator.Resolve<MatchMakingModel>().Expect(playerSession);

    public ServerMatchState GetStateType() => ServerMatchState.WaitingForPlayers;

    public IObservable<ServerMatchState> OnEnter() => Observable.Defer(() =>
    {
        // Right after a match no server runs yet: it is about to restart, and enters this state again then.
        if (NetworkManager.Instance is not { IsServer: true })
            return Observable.Never<ServerMatchState>();

        var port = ServiceLocator.Resolve<MatchServerPortUtility>();
        var sdk = ServiceLocator.Resolve<ServerSdkManager>();
        sdk.Init(port.GetMatchServerPort(), port.LogFilePath, RegisterMatchSessionData, RegisterGameSessionData);
        return matchMaking.ConnectedPlayers.Counts.Where(count => count > 0).Select(_ => ServerMatchState.MatchMaking)
            .Merge(sdk.HostingEnded.Select(_ => ServerMatchState.Ended))
            .Take(1);
    });
}
