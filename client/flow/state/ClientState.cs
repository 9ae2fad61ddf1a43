namespace Borvane.Client.Flow.State;

/// <summary>Where the player is between the start of the program and the end of a match.</summary>
public enum ClientState : byte
{
    /// <summary>In the lobby.</summary>
    Start = 0,
    Connecting = 1,

    /// <summary>The client has logged in to the match server, but doesn't know the state of the match yet.</summary>
    Connected = 2,
    WaitingForPlayers = 3,
    Joining = 4,
    Reconnecting = 5,
    MatchFound = 6,
    Loading = 7,
    Intro = 8,
    WaitingToStart = 9,
    InGame = 10,
    EndGame = 11,

    /// <summary>The match was over before the player joined.</summary>
    Ended = 12,
    Matchmaking = 13,

    /// <summary>The connection was lost during the intro.</summary>
    Disconnected = 14,
    CleaningUp = 15,
    PostMatch = 16,
    FailedConnection = 17,
    FailedConnectionWaitingForResponse = 18,

    /// <summary>Another match, straight from the results.</summary>
    Restart = 19,
    WaitingToSpectate = 20,
    Spectating = 21,
}

/// <summary>Groups of states, for screens.</summary>
public static class ClientStateExtensions
{
    public static bool IsMatchActive(this ClientState state) => state is ClientState.InGame or ClientState.WaitingToSpectate or ClientState.Spectating;

    public static bool IsInPostMatch(this ClientState state) => state is ClientState.Ended or ClientState.PostMatch;

    public static bool IsInMatch(this ClientState state) => state.IsMatchActive() || state == ClientState.EndGame;

    public static bool IsSpectating(this ClientState state) => state is ClientState.WaitingToSpectate or ClientState.Spectating;

    public static bool IsMatchStarted(this ClientState state) => state.IsInMatch() || state.IsInPostMatch();
}
