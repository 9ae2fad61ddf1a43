using System.Reactive;
using System.Reactive.Linq;

namespace Borvane.Engine;

/// <summary>Turns tasks into streams that emit on the world's thread.</summary>
public static class TaskStreams
{
    /// <summary>Emits the task's result and completes, or fails as the task did.</summary>
    public static IObservable<T> AsStream<T>(this Task<T> task) => Observable.Create<T>(async observer =>
    {
        observer.OnNext(await task);
        observer.OnCompleted();
    });

    /// <inheritdoc cref="AsStream{T}"/>
    public static IObservable<Unit> AsStream(this Task task) => Observable.Create<Unit>(async observer =>
    {
        await task;
        observer.OnNext(Unit.Default);
        observer.OnCompleted();
    });
}
