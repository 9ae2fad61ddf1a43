using System.Reactive;
using System.Reactive.Disposables;
using System.Reactive.Linq;

namespace WQZ.Utility;

/// <summary>Creates observables from actions.</summary>
public static class ObservableUtility
{
    /// <summary>At each subscription listens to an event, then runs the action that raises it.</summary>
    public static IObservable<T> FromEventAction<T>(Action<Action<T>> addHandler, Action<Action<T>> removeHandler, Action action) =>
        Observable.Create<T>(observer =>
        {
            Action<T> handler = observer.OnNext;
            addHandler(handler);
            try
            {
                action();
            }
            catch
            {
                removeHandler(handler);
                throw;
            }

            return Disposable.Create(() => removeHandler(handler));
        });

    /// <summary>Runs the action at each subscription, then emits one value.</summary>
    public static IObservable<Unit> FromAction(Action action) => Observable.Defer(() =>
    {
        action();
        return Observable.Return(Unit.Default);
    });
}
