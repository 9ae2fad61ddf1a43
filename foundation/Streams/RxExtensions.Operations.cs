using System.Reactive;
using System.Reactive.Disposables;
using System.Reactive.Linq;
using Borvane.Engine;
using WQZ.Scene;

namespace WQZ.Utility;

/// <content>Loads and other operations as streams.</content>
public static partial class RxExtensions
{
    private const double SecondsBetweenLooks = 0.25;

    /// <summary>Each frame: whether it is done or, for a scene that is held back, whether it waits to be activated.</summary>
    public static IObservable<bool> HasCompletedAsync(this AsyncOperation source)
    {
        var isHeldBack = source is SceneLoad { AllowsActivation: false };
        return Observable.Defer(() => World.Current.Updates.Select(_ => isHeldBack ? source.Progress >= SceneLoad.Ready : source.IsDone));
    }

    /// <summary>The operation each frame and once more at its end; fails as it does.</summary>
    public static IObservable<AsyncOperation> ToObservable(this AsyncOperation asyncOperationHandle) =>
        Observable.Create<AsyncOperation>(observer => Follow(asyncOperationHandle, observer));

    /// <summary>The operation at once, each frame and once more at its end; fails as it does.</summary>
    public static IObservable<AsyncOperation<T>> ToObservable<T>(this AsyncOperation<T> asyncOperationHandle) =>
        Observable.Create<AsyncOperation<T>>(observer =>
        {
            observer.OnNext(asyncOperationHandle);
            return Follow(asyncOperationHandle, observer);
        });

    /// <summary>
    /// The work on a scene: now and then while it goes on, and at its end. With a listener for the progress, which hears it
    /// each frame, only at the end.
    /// </summary>
    public static IObservable<ISceneOperation> AsObservableWithProgressUpdates(
        this AsyncOperation? asyncOperation,
        string sceneName,
        IProgress<float>? progress = null)
    {
        var operation = new Operation(sceneName, asyncOperation);
        return Observable.Defer(() =>
        {
            var looks = progress is null
                ? World.Current.Every(SecondsBetweenLooks).AsUnit()
                : World.Current.Updates.AsUnit();
            return looks
                .StartWith(Unit.Default)
                .Do(_ => progress?.Report(operation.Progress))
                .Select(_ => asyncOperation?.Error is { } error ? throw error : operation.IsDone)
                .TakeUntil(isDone => isDone)
                .Where(isDone => isDone || progress is null)
                .Select(_ => operation);
        });
    }

    private static CompositeDisposable Follow<T>(T operation, IObserver<T> observer)
        where T : AsyncOperation
    {
        var frames = World.Current.Updates.Subscribe(_ => observer.OnNext(operation));
        operation.Completed += End;
        return new CompositeDisposable(frames, Disposable.Create(() => operation.Completed -= End));

        void End(AsyncOperation ended)
        {
            if (ended.Error is { } error)
            {
                observer.OnError(error);
                return;
            }

            observer.OnNext(operation);
            observer.OnCompleted();
        }
    }
}
