using System.Reactive.Disposables;

namespace Borvane.Engine;

/// <summary>Subscribes game code to ticks, frames and whatever else must go on when one listener throws.</summary>
public static class Listening
{
    /// <summary>Subscribes for as long as the owner lives. A handler that throws is logged with the owner and stays subscribed.</summary>
    public static IDisposable Listen<T>(this IObservable<T> source, Component owner, Action<T> handler) =>
        source.Listen(owner, owner.Subscriptions, handler);

    /// <summary>Subscribes until the group ends. A subscription that ends sooner leaves it, so that it can't fill up.</summary>
    public static IDisposable Listen<T>(this IObservable<T> source, object owner, CompositeDisposable group, Action<T> handler)
    {
        var listener = new Listener<T>(owner, handler);
        listener.Follow(source, group);
        return listener;
    }

    /// <summary>Subscribes for an owner that disposes the subscription itself.</summary>
    public static IDisposable Subscribe<T>(this IObservable<T> source, object owner, Action<T> handler) =>
        source is IPulse<T> pulse ? pulse.Add(handler, owner) : source.Subscribe(new Listener<T>(owner, handler));

    /// <summary>Disposes it with the group.</summary>
    public static T AddTo<T>(this T subscription, CompositeDisposable group)
        where T : IDisposable
    {
        group.Add(subscription);
        return subscription;
    }

    /// <summary>Disposes it with the component.</summary>
    public static T AddTo<T>(this T subscription, Component owner)
        where T : IDisposable => subscription.AddTo(owner.Subscriptions);

    private sealed class Listener<T>(object owner, Action<T> handler) : IObserver<T>, IDisposable
    {
        private CompositeDisposable? group;
        private IDisposable? subscription;
        private bool isOver;

        public void Follow(IObservable<T> source, CompositeDisposable group)
        {
            subscription = source is IPulse<T> pulse ? pulse.Add(handler, owner) : source.Subscribe(this);
            if (isOver)
            {
                subscription.Dispose();
                return;
            }

            this.group = group;
            group.Add(this);
        }

        public void OnNext(T value)
        {
            try
            {
                handler(value);
            }
            catch (Exception error) when (World.CurrentOrNone is not null)
            {
                World.Current.Log.Exception(error, owner);
            }
        }

        public void OnError(Exception error)
        {
            World.Current.Log.Exception(error, owner);
            Dispose();
        }

        public void OnCompleted() => Dispose();

        public void Dispose()
        {
            if (isOver)
                return;

            isOver = true;
            subscription?.Dispose();
            group?.Remove(this);
        }
    }
}
