using System.Reactive.Subjects;

namespace Borvane.Client.Progression;

/// <summary>
/// Claims that wait for the backend's answer. Each runs to its end even if the screen closes, so that no reward is lost. A claim
/// that is running isn't sent a second time.
/// </summary>
public sealed class RunningClaims<T>
    where T : notnull
{
    private readonly Dictionary<T, AsyncSubject<Unit>> running = [];

    /// <summary>
    /// Sends the claim on subscription, unless it is running already. Emits a value when it has ended.
    /// </summary>
    public IObservable<Unit> Run(T what, Func<IObservable<Unit>> claim) => Observable.Defer(() =>
    {
        if (running.TryGetValue(what, out var end))
            return end;

        running[what] = end = new();
        Observable.Defer(claim)
            .Finally(() =>
            {
                running.Remove(what);
                end.OnNext(Unit.Default);
                end.OnCompleted();
            })
            .Subscribe(this, static _ => { });
        return end;
    });
}
