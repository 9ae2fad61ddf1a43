using System.Runtime.CompilerServices;

namespace Borvane.Engine;

/// <summary>A value that can be watched: a subscriber gets it at once, then every change.</summary>
public interface IReadOnlyReactiveProperty<out T> : IObservable<T>
{
    T Value { get; }
}

/// <summary>A value that can be watched and set.</summary>
public interface IReactiveProperty<T> : IReadOnlyReactiveProperty<T>
{
    new T Value { get; set; }
}

/// <inheritdoc cref="IReactiveProperty{T}"/>
// For a null, this constructor is preferred to the one with a stream.
[method: OverloadResolutionPriority(1)]
public sealed class ReactiveProperty<T>(T initial = default!) : IReactiveProperty<T>, IDisposable
{
    private readonly Subscribers<T> subscribers = new();
    private IDisposable? source;
    private T present = initial;

    /// <summary>Takes its values from a stream, and emits nothing before the first one. It outlives the stream.</summary>
    public ReactiveProperty(IObservable<T> source)
        : this(default(T)!)
    {
        HasValue = false;
        Follow(source);
    }

    /// <summary>Takes its values from a stream, after an initial one.</summary>
    public ReactiveProperty(IObservable<T> source, T initial)
        : this(initial) => Follow(source);

    public bool HasValue { get; private set; } = true;

    public T Value
    {
        get => present;
        set
        {
            if (!HasValue || !EqualityComparer<T>.Default.Equals(present, value))
                SetValueAndForceNotify(value);
        }
    }

    /// <summary>Sets the value and notifies all subscribers, even when it is unchanged.</summary>
    public void SetValueAndForceNotify(T value)
    {
        if (subscribers.IsOver)
            return;

        present = value;
        HasValue = true;
        subscribers.Tell(value);
    }

    public IDisposable Subscribe(IObserver<T> observer)
    {
        // Subscribes first, so that the observer also gets a value which it sets itself while it handles this one.
        var subscription = subscribers.Subscribe(observer);
        if (HasValue && !subscribers.IsOver)
            observer.OnNext(present);

        return subscription;
    }

    /// <summary>Completes the subscribers; later writes are ignored.</summary>
    public void Dispose()
    {
        source?.Dispose();
        source = null;
        subscribers.Finish();
    }

    public override string ToString() => $"{present}";

    private void Follow(IObservable<T> stream) => source = stream.Subscribe(value => Value = value, subscribers.Finish, static () => { });
}
