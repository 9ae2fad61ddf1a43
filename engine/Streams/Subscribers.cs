namespace Borvane.Engine;

/// <summary>Observers in the order in which they subscribed. They may come and go while they are told; telling allocates nothing.</summary>
internal sealed class Subscribers<T> : IObservable<T>
{
    private Subscription?[] list = [];
    private int count;
    private int depth;
    private bool hasGaps;
    private Exception? failure;

    /// <summary>Whether they were completed or failed.</summary>
    public bool IsOver { get; private set; }

    public IDisposable Subscribe(IObserver<T> observer)
    {
        if (IsOver)
        {
            End(observer);
            return System.Reactive.Disposables.Disposable.Empty;
        }

        if (count == list.Length)
            Array.Resize(ref list, Math.Max(4, count * 2));

        return list[count++] = new Subscription(this, observer);
    }

    public void Tell(T value)
    {
        var present = count;
        depth++;
        try
        {
            for (var i = 0; i < present; i++)
                list[i]?.Observer.OnNext(value);
        }
        finally
        {
            if (--depth == 0 && hasGaps)
                CloseGaps();
        }
    }

    /// <summary>Completes them, or fails them with an error. Later ones hear the same at once.</summary>
    public void Finish(Exception? error = null)
    {
        if (IsOver)
            return;

        (IsOver, failure) = (true, error);
        for (var i = 0; i < count; i++)
        {
            if (list[i] is { } subscription)
                End(subscription.Observer);
        }

        Array.Clear(list, 0, count);
        if (depth == 0)
            count = 0;
        else
            hasGaps = true;
    }

    private void End(IObserver<T> observer)
    {
        if (failure is null)
            observer.OnCompleted();
        else
            observer.OnError(failure);
    }

    private void Remove(Subscription subscription)
    {
        var index = Array.IndexOf(list, subscription, 0, count);
        if (index < 0)
            return;

        list[index] = null;
        hasGaps = true;
        if (depth == 0)
            CloseGaps();
    }

    private void CloseGaps()
    {
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            if (list[i] is { } subscription)
                list[kept++] = subscription;
        }

        Array.Clear(list, kept, count - kept);
        count = kept;
        hasGaps = false;
    }

    private sealed class Subscription(Subscribers<T> owner, IObserver<T> observer) : IDisposable
    {
        public IObserver<T> Observer { get; } = observer;

        public void Dispose() => owner.Remove(this);
    }
}
