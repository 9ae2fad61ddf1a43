using System.Reactive.Subjects;
using Borvane.Client.Services;
using Borvane.Game.Core;

namespace Borvane.Client.Flow.State;

/// <summary>The transitions between states. Each is a stream that emits the next state.</summary>
internal static class Ways
{
    /// <summary>Takes the first transition that emits a state. If several do so at once, it is the one named first.</summary>
    public static IObservable<ClientState> First(params IObservable<ClientState>[] ways) => Observable.Create<ClientState>(observer =>
    {
        var waiting = new CompositeDisposable();
        foreach (var way in ways)
        {
            if (waiting.IsDisposed)
                break;

            waiting.Add(way.Subscribe(Take, observer.OnError));
        }

        return waiting;

        void Take(ClientState next)
        {
            if (waiting.IsDisposed)
                return;

            waiting.Dispose();
            observer.OnNext(next);
            observer.OnCompleted();
        }
    });

    /// <summary>Emits the next state when the value is one of the given ones, now or later.</summary>
    public static IObservable<ClientState> When<T>(this IObservable<T> value, ClientState next, params T[] any) =>
        value.Where(present => any.Contains(present)).Select(_ => next);

    public static IObservable<ClientState> Then(this IObservable<Unit> something, ClientState next) => something.Select(_ => next);

    public static IObservable<ClientState> WhenDisconnected(this IStateEvents events, ClientState next = ClientState.FailedConnection) =>
        events.NetworkState.When(next, NetworkConnectionState.Disconnected);

    /// <summary>
    /// Emits <see cref="ClientState.FailedConnection"/> when a regular check can't reach the backend. A check that is never answered
    /// only counts if no later one succeeds.
    /// </summary>
    public static IObservable<ClientState> WhenUnreachable()
    {
        var api = ServiceLocator.Resolve<IApiService>();
        var reached = new Subject<bool>();
        return World.Current.Every(ApiService.NETWORK_CHECK_FREQ.TotalSeconds)
            .SelectMany(_ => api.CanReachServer().TakeUntil(reached))
            .Do(isReached =>
            {
                if (isReached)
                    reached.OnNext(true);
            })
            .When(ClientState.FailedConnection, false);
    }

    /// <summary>Forgets the last match.</summary>
    public static void Reset(this IStateEvents events)
    {
        events.NetworkState.Value = NetworkConnectionState.Start;
        events.HasPlayerSpawned.Value = false;
        events.JoinAsSpectator.Value = false;
        events.ServerMatchState.Value = ServerMatchState.None;
    }
}
