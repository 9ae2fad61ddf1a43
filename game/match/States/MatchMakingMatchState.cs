using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>The lobby is open, until its time is up or every seat is taken.</summary>
public sealed class MatchMakingMatchState(ServerMatchConfig matchConfig) : IServerMatchState
{
    private readonly int matchmakingDurationSeconds = matchConfig.MatchmakingDurationSeconds;
    private readonly int playerMatchmakingDurationSeconds = Math.Max(0, matchConfig.MatchmakingDurationSeconds - matchConfig.BotAllocationDurationSeconds);
    private readonly int maxPlayerCount = ServiceLocator.Resolve<MatchSessionModel>().MaxPlayerInMatch.Value;
    private readonly MatchMakingModel matchMaking = ServiceLocator.Resolve<MatchMakingModel>();

    public ServerMatchState GetStateType() => ServerMatchState.MatchMaking;

    public bool HasReachedMaxPlayers() => matchMaking.ConnectedPlayers.Count >= maxPlayerCount && matchMaking.PlayerSessions.Count >= maxPlayerCount;

    public IObservable<ServerMatchState> OnEnter() => playerMatchmakingDurationSeconds == 0 || HasReachedMaxPlayers()
        ? Observable.Return(ServerMatchState.AllocateBots)
        : World.Current.Every(1)
            .TakeWhile(second => second == 0 || (second < playerMatchmakingDurationSeconds && !HasReachedMaxPlayers()))
            .Do(second => matchMaking.UpdateMatchMakingCountdown((byte)Math.Max(matchmakingDurationSeconds - second, 0)))
            .Select(_ => ServerMatchState.AllocateBots);
}
