using System.Runtime.CompilerServices;

namespace Borvane.Engine;

/// <summary>A value that can be watched: a subscriber gets it at once, then every change.</summary>
public interface IReadOnlyReactiveProperty<out T> : IObservable<T>
{
    T Value { get; }
}

/// <summary>A watched value that can be set.</summary>
public interface IReactiveProperty<T> : IReadOnlyReactiveProperty<T>
{
    new T Value { get; set; }
}

/// <inheritdoc cref="IReactiveProperty{T}"/>
// Of two constructors that a null would fit, it means the value.
[method: OverloadResolutionPriority(1)]
public sealed class ReactiveProperty<T>(T initial = default!) : IReactiveProperty<T>, IDisposable
{
    private readonly Subscribers<T> subscribers = new();
    private IDisposable? source;
    private T present = initial;

    /// <summary>Follows a stream and is silent until its first value. When the stream completes, the property lives on.</summary>
    public ReactiveProperty(IObservable<T> source)
        : this(default(T)!)
    {
        HasValue = false;
        Follow(source);
    }

    /// <summary>Follows a stream, beginning with a value.</summary>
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

    /// <summary>Sets it and tells everybody, also when nothing changed.</summary>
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
        // Joins first: a value that it sets while it hears this one reaches it too.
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
