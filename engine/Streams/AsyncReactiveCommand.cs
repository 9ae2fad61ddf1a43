using System.Reactive;
using System.Reactive.Linq;

namespace Borvane.Engine;

/// <summary>
/// A command for work that takes a while, with one run at a time. Each handler returns a stream, and the run lasts until all of
/// them have completed or the result of <see cref="Execute"/> is disposed. Removing a handler ends no run.
/// </summary>
public class AsyncReactiveCommand<T> : IDisposable
{
    private readonly List<Func<T, IObservable<Unit>>> handlers = [];
    private readonly ReactiveProperty<bool> isAllowed;
    private readonly ReactiveProperty<bool> isRunning;
    private readonly ReactiveProperty<bool> canExecute;

    /// <summary>
    /// The source says whether the command is allowed; before its first value it is. Commands that get the same flag
    /// <paramref name="isRunning"/> exclude each other.
    /// </summary>
    public AsyncReactiveCommand(IObservable<bool>? canExecuteSource = null, ReactiveProperty<bool>? isRunning = null)
    {
        isAllowed = canExecuteSource is null ? new(true) : new(canExecuteSource, true);
        this.isRunning = isRunning ?? new(false);
        canExecute = new(isAllowed.CombineLatest(this.isRunning, static (allowed, running) => allowed && !running));
    }

    /// <summary>Whether the command is allowed and not running.</summary>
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

    /// <summary>The command can't be executed any more. A current run continues to its end.</summary>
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
