using System.Reactive;
using System.Reactive.Linq;

namespace Borvane.Engine;

/// <summary>
/// Work that takes a while, one run at a time: each handler answers with a stream, and the run lasts until all of them have
/// ended or the handle that executing gave is disposed. Whoever stops listening ends no run.
/// </summary>
public class AsyncReactiveCommand<T> : IDisposable
{
    private readonly List<Func<T, IObservable<Unit>>> handlers = [];
    private readonly ReactiveProperty<bool> isAllowed;
    private readonly ReactiveProperty<bool> isRunning;
    private readonly ReactiveProperty<bool> canExecute;

    /// <summary>
    /// Allowed as the source says, and before its first value. Commands that are given the same flag
    /// <paramref name="isRunning"/> exclude each other.
    /// </summary>
    public AsyncReactiveCommand(IObservable<bool>? canExecuteSource = null, ReactiveProperty<bool>? isRunning = null)
    {
        isAllowed = canExecuteSource is null ? new(true) : new(canExecuteSource, true);
        this.isRunning = isRunning ?? new(false);
        canExecute = new(isAllowed.CombineLatest(this.isRunning, static (allowed, running) => allowed && !running));
    }

    /// <summary>Whether it is allowed and no run goes on.</summary>
    public IReadOnlyReactiveProperty<bool> CanExecute => canExecute;

    /// <summary>Adds a handler; disposing the result removes it.</summary>
    public IDisposable Subscribe(Func<T, IObservable<Unit>> handler)
    {
        handlers.Add(handler);
        return System.Reactive.Disposables.Disposable.Create(() => handlers.Remove(handler));
    }

    /// <summary>Starts a run, or does nothing while it can't. Disposing the result ends the run early.</summary>
    public IDisposable Execute(T value)
    {
        if (!canExecute.Value)
            return System.Reactive.Disposables.Disposable.Empty;

        isRunning.Value = true;
        return handlers.ToArray()
            .Select(handler => handler(value))
            .Merge()
            .Finally(() => isRunning.Value = false)
            .Subscribe(static _ => { }, error => World.Current.Log.Exception(error, this));
    }

    /// <summary>It can't be executed any more; a run that goes on may end by itself.</summary>
    public void Dispose()
    {
        canExecute.Value = false;
        canExecute.Dispose();
        isAllowed.Dispose();
        handlers.Clear();
    }
}

/// <summary>An asynchronous command without a value.</summary>
public sealed class AsyncReactiveCommand(IObservable<bool>? canExecuteSource = null, ReactiveProperty<bool>? isRunning = null)
    : AsyncReactiveCommand<Unit>(canExecuteSource, isRunning)
{
    public IDisposable Execute() => Execute(Unit.Default);

    /// <inheritdoc cref="AsyncReactiveCommand{T}.Subscribe"/>
    public IDisposable Subscribe(Func<IObservable<Unit>> handler) => Subscribe(_ => handler());
}
