namespace Borvane.Game.Core;

/// <summary>How far the client's connection to a match server is.</summary>
public enum NetworkConnectionState
{
    /// <summary>Nothing was tried since the last match.</summary>
    Start = 0,
    Connected = 1,

    /// <summary>A connection was started, and lives for all that is known.</summary>
    Connecting = 2,
    Disconnected = 3,

    /// <summary>The player reads what went wrong.</summary>
    AwaitingResponse = 4,
}

/// <summary>What the client's flow from screen to screen hears of the match.</summary>
public interface IStateEvents
{
    /// <summary>The player's own character or spectator exists.</summary>
    ReactiveProperty<bool> HasPlayerSpawned { get; }

    ReactiveProperty<bool> JoinAsSpectator { get; }

    ReactiveProperty<NetworkConnectionState> NetworkState { get; }

    /// <summary>The match session's own state.</summary>
    ReactiveProperty<ServerMatchState> ServerMatchState { get; }

    /// <summary>The connection to the match server stands.</summary>
    ReactiveProperty<bool> HasLoggedInToMatch { get; }

    /// <summary>The first from now on: true for another match, false for the lobby.</summary>
    IObservable<bool> CompletePostMatchEvent { get; }

    IObservable<Unit> StartMatchmakingEvent { get; }

    IObservable<Unit> StartReconnectingEvent { get; }

    IObservable<Unit> MatchIntroCompleted { get; }

    IObservable<Unit> SpectatingIntroCompleted { get; }

    IObservable<Unit> EndSpectatingEvent { get; }

    /// <summary>The first from now on: the player has read what went wrong.</summary>
    IObservable<Unit> CompleteFailMatchMakingEvent { get; }

    /// <summary>The first from now on: nobody gave the player a match.</summary>
    IObservable<Unit> MatchRequestFailEvent { get; }

    void CompletePostMatch(bool restart);

    void StartMatchmaking();

    void StartReconnecting();

    void CompleteMatchIntro();

    void CompleteFailMatchMaking();

    void MatchRequestFail();

    void CompleteSpectatingIntro();

    void EndSpectate();
}
