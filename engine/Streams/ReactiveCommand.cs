using System.Reactive;

namespace Borvane.Engine;

/// <summary>A command that can be executed while it is allowed. Its subscribers do the work.</summary>
public class ReactiveCommand<T> : IObservable<T>, IDisposable
{
    private readonly Subscribers<T> subscribers = new();
    private readonly ReactiveProperty<bool> canExecute;

    public ReactiveCommand() => canExecute = new(true);

    /// <summary>The source says whether the command is allowed; <paramref name="initial"/> is used before that.</summary>
    public ReactiveCommand(IObservable<bool> canExecuteSource, bool initial = true) => canExecute = new(canExecuteSource, initial);

    public IReadOnlyReactiveProperty<bool> CanExecute => canExecute;

    /// <summary>Notifies the subscribers. False while the command is not allowed.</summary>
    public bool Execute(T value)
    {
        if (!canExecute.Value)
            return false;

        subscribers.Tell(value);
        return true;
    }

    public IDisposable Subscribe(IObserver<T> observer) => subscribers.Subscribe(observer);

    public void Dispose()
    {
        canExecute.Dispose();
        subscribers.Finish();
    }
}

/// <summary>A command without a value.</summary>
public sealed class ReactiveCommand : ReactiveCommand<Unit>
{
    public ReactiveCommand()
    {
    }

    public ReactiveCommand(IObservable<bool> canExecuteSource, bool initial = true)
        : base(canExecuteSource, initial)
    {
    }

    public bool Execute() => Execute(Unit.Default);
}
