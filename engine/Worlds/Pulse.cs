namespace Borvane.Engine;

/// <summary>
/// A stream that a world's frame or tick drives. Handlers run in the order in which they subscribed; one that throws is
/// logged and stays, and those behind it still run. Raising allocates nothing.
/// </summary>
public sealed class Pulse<T>(World world) : IObservable<T>
{
    private Handler?[] handlers = new Handler?[8];
    private int count;
    private int depth;
    private bool hasGaps;

    public IDisposable Add(Action<T> action, object? owner = null)
    {
        if (count == handlers.Length)
            Array.Resize(ref handlers, count * 2);

        return handlers[count++] = new Handler(this, action, owner);
    }

    public IDisposable Subscribe(IObserver<T> observer) => Add(observer.OnNext, observer);

    public void Raise(T value)
    {
        // Who joins during the call hears the next one.
        var present = count;
        depth++;
        for (var i = 0; i < present; i++)
        {
            var handler = handlers[i];
            if (handler is null)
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

        if (--depth == 0 && hasGaps)
            CloseGaps();
    }

    private void Remove(Handler handler)
    {
        var index = Array.IndexOf(handlers, handler, 0, count);
        if (index < 0)
            return;

        handlers[index] = null;
        hasGaps = true;
        if (depth == 0)
            CloseGaps();
    }

    private void CloseGaps()
    {
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            if (handlers[i] is { } handler)
                handlers[kept++] = handler;
        }

        Array.Clear(handlers, kept, count - kept);
        count = kept;
        hasGaps = false;
    }

    private sealed class Handler(Pulse<T> pulse, Action<T> action, object? owner) : IDisposable
    {
        public Action<T> Action { get; } = action;

        public object? Owner { get; } = owner;

        public void Dispose() => pulse.Remove(this);
    }
}
