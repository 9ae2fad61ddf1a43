using Borvane.Game.Core;

namespace Borvane.Client.Flow.State;

public sealed class MatchIntroState(IStateEvents stateEvents) : IClientState
{
    public ClientState GetStateType() => ClientState.Intro;

    public IObservable<ClientState> OnEnter() => Ways.First(
        stateEvents.MatchIntroCompleted.Then(ClientState.WaitingToStart),
        stateEvents.WhenDisconnected(ClientState.Disconnected));
}

public sealed class WaitingForMatchStartState(IStateEvents stateEvents) : IClientState
{
    public ClientState GetStateType() => ClientState.WaitingToStart;

    public IObservable<ClientState> OnEnter() => Ways.First(
        Ways.WhenUnreachable(),
        stateEvents.ServerMatchState.Where(state => state == ServerMatchState.InGame).Take(1).SelectMany(_ => stateEvents.WhenSpawned()),
        stateEvents.ServerMatchState.When(ClientState.FailedConnection, ServerMatchState.Ended),
        stateEvents.WhenDisconnected());
}

public sealed class InGameState(IStateEvents stateEvents) : IClientState
{
    public ClientState GetStateType() => ClientState.InGame;

    public IObservable<ClientState> OnEnter() => Ways.First(
        Ways.WhenUnreachable(),
        stateEvents.WhenDisconnected(),
        ServiceLocator.Resolve<MatchSessionModel>().ResultPosition
            .Where(place => place > 0)
            .Select(place => place == 1 ? ClientState.PostMatch : ClientState.WaitingToSpectate));
}

public sealed class EndGameState(IStateEvents stateEvents) : IClientState
{
    public ClientState GetStateType() => ClientState.EndGame;

    public IObservable<ClientState> OnEnter() => Ways.First(
        stateEvents.ServerMatchState.When(ClientState.Ended, ServerMatchState.Ended),
        stateEvents.WhenDisconnected(ClientState.Disconnected));
}

/// <summary>The player was killed, and sees who did it.</summary>
public sealed class WaitingToSpectateMatchState(IStateEvents stateEvents) : IClientState
{
    public ClientState GetStateType() => ClientState.WaitingToSpectate;

    public IObservable<ClientState> OnEnter() => Ways.First(
        Ways.WhenUnreachable(),
        stateEvents.WhenDisconnected(),
        stateEvents.SpectatingIntroCompleted.Then(ClientState.Spectating),
        stateEvents.EndSpectatingEvent.Then(ClientState.PostMatch),
        stateEvents.WhenDecided());
}

public sealed class SpectatingMatchState(IStateEvents stateEvents) : IClientState
{
    public ClientState GetStateType() => ClientState.Spectating;

    public IObservable<ClientState> OnEnter() => Ways.First(
        Ways.WhenUnreachable(),
        stateEvents.WhenDisconnected(),
        stateEvents.EndSpectatingEvent.Then(ClientState.PostMatch),
        stateEvents.WhenDecided());
}

/// <summary>The results are shown until the player leaves them.</summary>
public sealed class PostMatchState(IStateEvents stateEvents, IActionFactory actionFactory) : IClientState
{
    public ClientState GetStateType() => ClientState.PostMatch;

    public IObservable<ClientState> OnEnter()
    {
        var isHost = ServiceLocator.Resolve<PlayModeModel>().PlayMode == PlayMode.ClientServer;
        return Ways.First(
            stateEvents.CompletePostMatchEvent.Where(restart => !restart).SelectMany(_ => actionFactory.DoCleanUpMatch()).Then(ClientState.Start),
            stateEvents.CompletePostMatchEvent.When(ClientState.Restart, true),
            isHost ? stateEvents.ServerMatchState.When(ClientState.Start, ServerMatchState.WaitingForPlayers) : Observable.Never<ClientState>());
    }
}

file static class MatchWays
{
    /// <summary>Seconds to wait, because the end of the match is announced a moment before the kill that has decided it.</summary>
    private const double SecondsToCount = 0.5;

    /// <summary>
    /// Goes to the results when one player is left, or when the match has run out of time. A count of 0 means that there is no
    /// match, yet or any more.
    /// </summary>
    public static IObservable<ClientState> WhenDecided(this IStateEvents events) =>
        ServiceLocator.Resolve<MatchSessionModel>().PlayersAlive.Where(count => count == 1).AsUnit()
            .Merge(events.ServerMatchState.Where(state => state == ServerMatchState.EndGame).SelectMany(_ => World.Current.After(SecondsToCount)).AsUnit())
            .Then(ClientState.PostMatch);
}

internal static class SpawnWays
{
    /// <summary>Goes into the match when the player has spawned, as a character or as a spectator.</summary>
    public static IObservable<ClientState> WhenSpawned(this IStateEvents events) =>
        events.HasPlayerSpawned.WhereTrue().Select(_ => events.JoinAsSpectator.Value ? ClientState.Spectating : ClientState.InGame);
}
