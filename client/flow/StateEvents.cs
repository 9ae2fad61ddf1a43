using System.Reactive.Subjects;
using Borvane.Game.Core;
using MatchState = Borvane.Game.Core.ServerMatchState;

namespace Borvane.Client.Flow;

/// <inheritdoc cref="IStateEvents"/>
public sealed class StateEvents : IStateEvents
{
    private readonly Subject<bool> postMatchCompleted = new();
    private readonly Subject<Unit> matchmakingStarted = new();
    private readonly Subject<Unit> reconnectingStarted = new();
    private readonly Subject<Unit> matchIntroCompleted = new();
    private readonly Subject<Unit> spectatingIntroCompleted = new();
    private readonly Subject<Unit> spectatingEnded = new();
    private readonly Subject<Unit> failureRead = new();
    private readonly Subject<Unit> requestFailed = new();

    public ReactiveProperty<bool> HasPlayerSpawned { get; } = new(false);

    public ReactiveProperty<bool> JoinAsSpectator { get; } = new(false);

    public ReactiveProperty<NetworkConnectionState> NetworkState { get; } = new(NetworkConnectionState.Start);

    public ReactiveProperty<MatchState> ServerMatchState { get; } = ServiceLocator.Resolve<MatchSessionModel>().MatchState;

    public ReactiveProperty<bool> HasLoggedInToMatch { get; } = new(false);

    public IObservable<bool> CompletePostMatchEvent => postMatchCompleted.Take(1);

    public IObservable<Unit> StartMatchmakingEvent => matchmakingStarted;

    public IObservable<Unit> StartReconnectingEvent => reconnectingStarted;

    public IObservable<Unit> MatchIntroCompleted => matchIntroCompleted;

    public IObservable<Unit> SpectatingIntroCompleted => spectatingIntroCompleted;

    public IObservable<Unit> EndSpectatingEvent => spectatingEnded;

    public IObservable<Unit> CompleteFailMatchMakingEvent => failureRead.Take(1);

    public IObservable<Unit> MatchRequestFailEvent => requestFailed.Take(1);

    public void CompletePostMatch(bool restart) => postMatchCompleted.OnNext(restart);

    public void StartMatchmaking() => matchmakingStarted.OnNext(Unit.Default);

    public void StartReconnecting() => reconnectingStarted.OnNext(Unit.Default);

    public void CompleteMatchIntro() => matchIntroCompleted.OnNext(Unit.Default);

    public void CompleteFailMatchMaking() => failureRead.OnNext(Unit.Default);

    public void MatchRequestFail() => requestFailed.OnNext(Unit.Default);

    public void CompleteSpectatingIntro() => spectatingIntroCompleted.OnNext(Unit.Default);

    public void EndSpectate() => spectatingEnded.OnNext(Unit.Default);
}
