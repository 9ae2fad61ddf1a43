namespace Borvane.Client.Ui;

/// <summary>Stream operators for view models.</summary>
public static class RxOperatorExtensions
{
    /// <summary>Emits whether the last values of both are true, each time one of them emits a value.</summary>
    public static IObservable<bool> And(this IObservable<bool> left, IObservable<bool> right) =>
        left.CombineLatest(right, static (first, second) => first && second);

    /// <summary>Follows one stream at a time, and ignores those that arrive before it has ended.</summary>
    public static IObservable<T> SwitchFirst<T>(this IObservable<IObservable<T>> source) => Observable.Defer(() =>
    {
        var isRunning = false;
        return source.Where(_ => !isRunning).SelectMany(stream =>
        {
            isRunning = true;
            return stream.Finally(() => isRunning = false);
        });
    });

    /// <summary>Executes the command once, as soon as it can be. Disposing the result ends the wait or the run.</summary>
    public static CompositeDisposable ExecuteQueue<T>(this AsyncReactiveCommand<T> command, T parameter)
    {
        var group = new CompositeDisposable();
        group.Add(command.CanExecute.WhereTrue().Take(1).Subscribe(_ => group.Add(command.Execute(parameter))));
        return group;
    }
}
