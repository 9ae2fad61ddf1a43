using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>The lobby is closed, and bots take the free seats one by one.</summary>
public sealed class AllocateBotsState(ServerMatchConfig matchConfig) : IServerMatchState
{
    private readonly int noOfTotalPlayers = ServiceLocator.Resolve<MatchSessionModel>().MaxPlayerInMatch.Value;
    private readonly Template botConnectionTemplate = matchConfig.BotConnectionTemplate ?? MatchMakingPlayerEntity.Template;
    private readonly int botAllocationDurationSeconds = matchConfig.BotAllocationDurationSeconds;
    private readonly MatchMakingModel matchMaking = ServiceLocator.Resolve<MatchMakingModel>();

    private int FreeSeats => noOfTotalPlayers - matchMaking.PlayerSessions.Count(session => session.LoadOut?.IsSpectator != true);

    public ServerMatchState GetStateType() => ServerMatchState.AllocateBots;

    public int GetNoOfBotsToSpawn()
    {
        var count = FreeSeats;
        World.Current.Log.Info($"No of bots to spawn {count}");
        return count;
    }

    public IObservable<ServerMatchState> OnEnter()
    {
        var bots = GetNoOfBotsToSpawn();
        if (ServiceLocator.Resolve<PlayModeModel>().PlayMode == PlayMode.ServerOnly && matchMaking.ConnectedPlayers.Count == 0)
            return Observable.Return(ServerMatchState.Ended);

        ServiceLocator.Resolve<MatchSessionModel>().ConnectionAllowed.Value = false;
        if (bots >= 1)
            return AllocateBots().Merge(UpdateCountdown()).Select(_ => ServerMatchState.Loading);

        matchMaking.UpdateMatchMakingCountdown(0);
        return Observable.Return(ServerMatchState.Loading);
    }

    public IObservable<Unit> AllocateBots()
    {
        var count = GetNoOfBotsToSpawn();
        return World.Current.Every((double)botAllocationDurationSeconds / count)
            .Take(count)

            // A player who connected at the last moment may have taken a seat only now.
            .Where(bot => bot < FreeSeats)
            .Do(_ => MatchMakingSystem.SpawnBot(botConnectionTemplate))
            .AsUnit();
    }

    public IObservable<Unit> UpdateCountdown()
    {
        var counter = botAllocationDurationSeconds + 1;
        return World.Current.Every(1).TakeWhile(_ => counter > 0).Do(second =>
        {
            counter--;
            matchMaking.UpdateMatchMakingCountdown((byte)Math.Max(botAllocationDurationSeconds - second, 0));
            if (matchMaking.ConnectedPlayers.Count < noOfTotalPlayers || counter <= 1)
                return;

            counter = 0;
            matchMaking.UpdateMatchMakingCountdown(0);
        }).AsUnit();
    }
}
