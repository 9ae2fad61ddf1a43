using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>Spawns the bots at once. Counts down when all players have loaded, or when that takes too long.</summary>
public sealed class StartingMatchState(ServerMatchConfig matchConfig) : IServerMatchState
{
    private readonly MatchMakingModel matchMakingModel = ServiceLocator.Resolve<MatchMakingModel>();
    private readonly MatchSessionModel matchSessionModel = ServiceLocator.Resolve<MatchSessionModel>();

    public ServerMatchState GetStateType() => ServerMatchState.Starting;

    public IObservable<ServerMatchState> OnEnter()
    {
        matchSessionModel.MatchStartCountdown.Value = -1;
        return WaitForAllPlayersToLoad().Merge(SpawnBots()).TakeLast(1)
            .Merge(WaitForMaximumWaitingTime())
            .Take(1)
            .SelectMany(_ => CountDown())
            .Select(_ => ServerMatchState.InGame)
            .Do(_ =>
            {
                if (ServiceLocator.TryResolve<ServerAnalyticService>(out var analytics))
                    analytics.StartMatch();
            });
    }

    public IObservable<Unit> WaitForAllPlayersToLoad() => matchSessionModel.ConnectionsInMatch.Counts
        .Merge(matchMakingModel.ConnectedPlayers.Counts)
        .Where(_ => matchMakingModel.ConnectedPlayers.All(player => player.IsBot || matchSessionModel.ConnectionsInMatch.Contains(player.Owner!)))
        .Take(1)
        .AsUnit();

    public static IObservable<Unit> SpawnBots()
    {
        var bots = ServiceLocator.Resolve<MatchMakingModel>().ConnectedPlayers.Where(player => player.IsBot).ToArray();
        var spawner = ServiceLocator.Resolve<BorvanePlayerSpawner>();
        return Observable.Defer(() =>
        {
            for (var i = 0; i < bots.Length; i++)
                spawner.SpawnBot(i, bots[i].MatchMakingInitializationData!);

            ServiceLocator.Resolve<MatchSessionModel>().PlayerEntitySpawnCompleted.Value = true;
            return Observable.Return(Unit.Default);
        });
    }

    public IObservable<Unit> WaitForMaximumWaitingTime() => World.Current.After(matchConfig.MaxWaitingTimeToLoadSeconds).AsUnit();

    private IObservable<Unit> CountDown()
    {
        matchSessionModel.MatchStartCountdown.Value = matchConfig.MatchStartDurationSeconds;
        return World.Current.Every(1)
            .Do(_ => matchSessionModel.MatchStartCountdown.Value--)
            .Where(_ => matchSessionModel.MatchStartCountdown.Value <= 0)
            .Take(1)
            .AsUnit();
    }
}
