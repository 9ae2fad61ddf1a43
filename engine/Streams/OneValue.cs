using System.Reactive.Disposables;

namespace Borvane.Engine;

/// <summary>Gives its value at once and ends. Unlike a stream of the general kind it costs nothing to listen to.</summary>
public sealed class OneValue<T>(T value) : IObservable<T>
{
    public IDisposable Subscribe(IObserver<T> observer)
    {
        observer.OnNext(value);
        observer.OnCompleted();
        return Disposable.Empty;
    }
}
