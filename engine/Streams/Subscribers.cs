using System.Reactive.Disposables;

namespace Borvane.Engine;

/// <summary>Observers in the order of subscription. They may change during a notification, which allocates nothing.</summary>
internal sealed class Subscribers<T> : IObservable<T>
{
    private ListenerList<Subscription> list;
    private Exception? failure;

    /// <summary>Whether they were completed or failed.</summary>
    public bool IsOver { get; private set; }

    public IDisposable Subscribe(IObserver<T> observer)
    {
        if (!IsOver)
            return list.Add(new Subscription(this, observer));

        End(observer);
        return Disposable.Empty;
    }

    public void Tell(T value)
    {
        var count = list.Begin();
        try
        {
            for (var i = 0; i < count; i++)
                list[i]?.Observer.OnNext(value);
        }
        finally
        {
            list.End();
        }
    }

    /// <summary>Completes all observers, or ends them with an error. Later ones get the same at once.</summary>
    public void Finish(Exception? error = null)
    {
        if (IsOver)
            return;

        IsOver = true;
        failure = error;
        var count = list.Begin();
        for (var i = 0; i < count; i++)
        {
            if (list[i] is not { } subscription)
                continue;

            subscription.Dispose();
            End(subscription.Observer);
        }

        list.End();
    }

    private void End(IObserver<T> observer)
    {
        if (failure is null)
            observer.OnCompleted();
        else
            observer.OnError(failure);
    }

    private sealed class Subscription(Subscribers<T> owner, IObserver<T> observer) : IDisposable
    {
        public IObserver<T> Observer { get; } = observer;

        public void Dispose() => owner.list.Remove(this);
    }
}
