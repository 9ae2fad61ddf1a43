namespace Borvane.Game.Core;

/// <summary>The phase of the match, on the server and on every client.</summary>
public enum ServerMatchState
{
    None = 0,
    WaitingForPlayers = 2,
    MatchMaking = 4,
    AllocateBots = 8,
    Loading = 16,
    MatchFound = 32,
    Starting = 64,
    InGame = 128,
    EndGame = 256,
    Ended = 512,
}
