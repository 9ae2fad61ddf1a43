namespace Borvane.Engine;

/// <summary>A stream that calls its handlers directly, without an observer for each.</summary>
public interface IPulse<out T> : IObservable<T>
{
    /// <param name="owner">Named in the log if the handler throws.</param>
    IDisposable Add(Action<T> action, object? owner = null);
}

/// <summary>
/// An event that a world raises for each frame or tick. Handlers run in the order in which they subscribed. If one throws, the
/// exception is logged, the others still run, and it stays subscribed. Raising allocates no memory.
/// </summary>
public sealed class Pulse<T>(World world) : IPulse<T>
{
    private ListenerList<Handler> handlers;

    public IDisposable Add(Action<T> action, object? owner = null) => handlers.Add(new Handler(this, action, owner));

    public IDisposable Subscribe(IObserver<T> observer) => Add(observer.OnNext, observer);

    public void Raise(T value)
    {
        var count = handlers.Begin();
        for (var i = 0; i < count; i++)
        {
            if (handlers[i] is not { } handler)
                continue;

            try
            {
                handler.Action(value);
            }
            catch (Exception error)
            {
                world.Log.Exception(error, handler.Owner);
            }
        }

        handlers.End();
    }

    private sealed class Handler(Pulse<T> pulse, Action<T> action, object? owner) : IDisposable
    {
        public Action<T> Action { get; } = action;

        public object? Owner { get; } = owner;

        public void Dispose() => pulse.handlers.Remove(this);
    }
}
