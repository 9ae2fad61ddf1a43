namespace Borvane.Game.Core;

/// <summary>The state of the client's connection to a match server.</summary>
public enum NetworkConnectionState
{
    /// <summary>Nothing was tried since the last match.</summary>
    Start = 0,
    Connected = 1,

    /// <summary>A connection was started and has not been lost yet.</summary>
    Connecting = 2,
    Disconnected = 3,

    /// <summary>The player is shown what went wrong.</summary>
    AwaitingResponse = 4,
}

/// <summary>The events of a match that control which screens the client shows.</summary>
public interface IStateEvents
{
    /// <summary>Whether the player's own character or spectator exists.</summary>
    ReactiveProperty<bool> HasPlayerSpawned { get; }

    ReactiveProperty<bool> JoinAsSpectator { get; }

    ReactiveProperty<NetworkConnectionState> NetworkState { get; }

    /// <summary>The same property as <see cref="MatchSessionModel.MatchState"/>.</summary>
    ReactiveProperty<ServerMatchState> ServerMatchState { get; }

    /// <summary>Whether the client is connected to the match server.</summary>
    ReactiveProperty<bool> HasLoggedInToMatch { get; }

    /// <summary>Emits the next event only: true for another match, false for the lobby.</summary>
    IObservable<bool> CompletePostMatchEvent { get; }

    IObservable<Unit> StartMatchmakingEvent { get; }

    IObservable<Unit> StartReconnectingEvent { get; }

    IObservable<Unit> MatchIntroCompleted { get; }

    IObservable<Unit> SpectatingIntroCompleted { get; }

    IObservable<Unit> EndSpectatingEvent { get; }

    /// <summary>Emits the next event only: the player has read what went wrong.</summary>
    IObservable<Unit> CompleteFailMatchMakingEvent { get; }

    /// <summary>Emits the next event only: the player could not get a match.</summary>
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
