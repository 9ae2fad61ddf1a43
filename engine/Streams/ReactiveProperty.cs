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
public sealed class ReactiveProperty<T>(T initial = default!) : IReactiveProperty<T>, IDisposable
{
    private readonly Subscribers<T> subscribers = new();
    private IDisposable? source;
    private T present = initial;
    private bool isDisposed;

    /// <summary>Follows a stream and is silent until its first value.</summary>
    public ReactiveProperty(IObservable<T> source)
        : this(default(T)!)
    {
        HasValue = false;
        this.source = source.Subscribe(SetValueAndForceNotify, subscribers.Finish, () => subscribers.Finish());
    }

    /// <summary>Follows a stream, beginning with a value.</summary>
    public ReactiveProperty(IObservable<T> source, T initial)
        : this(initial) => this.source = source.Subscribe(value => Value = value, subscribers.Finish, () => subscribers.Finish());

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
        if (isDisposed)
            return;

        present = value;
        HasValue = true;
        subscribers.Tell(value);
    }

    public IDisposable Subscribe(IObserver<T> observer)
    {
        if (HasValue && !isDisposed)
            observer.OnNext(present);

        return subscribers.Add(observer);
    }

    /// <summary>Completes the subscribers; later writes are ignored.</summary>
    public void Dispose()
    {
        isDisposed = true;
        source?.Dispose();
        source = null;
        subscribers.Finish();
    }

    public override string ToString() => $"{present}";
}
