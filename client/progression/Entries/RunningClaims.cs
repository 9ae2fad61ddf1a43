using System.Reactive.Subjects;

namespace Borvane.Client.Progression;

/// <summary>
/// Claims whose answer is on its way. Each goes on whatever becomes of the screen, and nobody sends it a second time meanwhile:
/// so no reward is lost, and none is asked for twice.
/// </summary>
public sealed class RunningClaims<T>
    where T : notnull
{
    private readonly Dictionary<T, AsyncSubject<Unit>> running = [];

    /// <summary>Begins once somebody listens. Gives a value when it has ended; for one that runs already, when that one has.</summary>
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
