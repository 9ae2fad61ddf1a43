using System.Reactive.Disposables;

namespace Borvane.Engine;

/// <summary>Emits its value at once and completes. Unlike a general stream, it allocates nothing for a subscriber.</summary>
public sealed class OneValue<T>(T value) : IObservable<T>
{
    public IDisposable Subscribe(IObserver<T> observer)
    {
        observer.OnNext(value);
        observer.OnCompleted();
        return Disposable.Empty;
    }
}
