using System.Reactive;
using System.Reactive.Disposables;
using System.Reactive.Linq;
using Borvane.Engine;
using WQZ.Scene;

namespace WQZ.Utility;

/// <content>Loads and other operations as observables.</content>
public static partial class RxExtensions
{
    private const double SecondsBetweenLooks = 0.25;

    /// <summary>
    /// Emits each frame whether the operation is done or, for a scene with activation held back, ready to be activated.
    /// </summary>
    public static IObservable<bool> HasCompletedAsync(this AsyncOperation source)
    {
        var isHeldBack = source is SceneLoad { AllowsActivation: false };
        return Observable.Defer(() => World.Current.Updates.Select(_ => isHeldBack ? source.Progress >= SceneLoad.Ready : source.IsDone));
    }

    /// <summary>Emits the operation each frame and once more when it is done. Fails when the operation fails.</summary>
    public static IObservable<AsyncOperation> ToObservable(this AsyncOperation asyncOperationHandle) =>
        Observable.Create<AsyncOperation>(observer => Follow(asyncOperationHandle, observer));

    /// <summary>Emits the operation at once, each frame and once more when it is done. Fails when the operation fails.</summary>
    public static IObservable<AsyncOperation<T>> ToObservable<T>(this AsyncOperation<T> asyncOperationHandle) =>
        Observable.Create<AsyncOperation<T>>(observer =>
        {
            observer.OnNext(asyncOperationHandle);
            return Follow(asyncOperationHandle, observer);
        });

    /// <summary>
    /// Emits the operation on a scene every 0.25 seconds and when it is done. With a listener for the progress, which is notified
    /// each frame, only when it is done.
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
