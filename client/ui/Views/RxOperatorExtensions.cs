namespace Borvane.Client.Ui;

/// <summary>Stream operators for view models.</summary>
public static class RxOperatorExtensions
{
    /// <summary>Whether both hold, each time one of them speaks.</summary>
    public static IObservable<bool> And(this IObservable<bool> left, IObservable<bool> right) =>
        left.CombineLatest(right, static (first, second) => first && second);

    /// <summary>Follows one stream at a time, and drops those that come meanwhile.</summary>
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
