using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>Creates a new state for each transition, because states read the current settings when they are created.</summary>
public sealed class MatchStateFactory(ServerMatchConfig matchConfig)
{
    public IServerMatchState? Make(ServerMatchState state) => state switch
    {
        ServerMatchState.WaitingForPlayers => WaitingForPlayersState(),
        ServerMatchState.MatchMaking => MatchMakingMatchState(),
        ServerMatchState.AllocateBots => AllocateBotsState(),
        ServerMatchState.Loading => LoadingMatchState(),
        ServerMatchState.MatchFound => MatchHintState(),
        ServerMatchState.Starting => StartingMatchState(),
        ServerMatchState.InGame => InGameMatchState(),
        ServerMatchState.EndGame => EndGameMatchState(),
        ServerMatchState.Ended => EndedMatchState(),
        _ => null,
    };

    public IServerMatchState WaitingForPlayersState() => new WaitingForPlayersState(matchConfig);

    public IServerMatchState MatchMakingMatchState() => new MatchMakingMatchState(matchConfig);

    public IServerMatchState AllocateBotsState() => new AllocateBotsState(matchConfig);

    public IServerMatchState LoadingMatchState() => new LoadingMatchState(matchConfig);

    public IServerMatchState MatchHintState() => new MatchFoundState(matchConfig);

    public IServerMatchState StartingMatchState() => new StartingMatchState(matchConfig);

    public IServerMatchState InGameMatchState() => new InGameMatchState(matchConfig);

    public IServerMatchState EndGameMatchState() => new EndGameMatchState(matchConfig);

    public IServerMatchState EndedMatchState() => new EndedMatchState(matchConfig);
}
