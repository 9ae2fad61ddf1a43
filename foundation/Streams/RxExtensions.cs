using System.Reactive;
using System.Reactive.Disposables;
using System.Reactive.Linq;
using Borvane.Engine;

namespace WQZ.Utility;

/// <summary>Stream operators that all of the game uses.</summary>
public static partial class RxExtensions
{
    public static IObservable<T> WhereNotNull<T>(this IObservable<T?> source)
        where T : class => source.Where(value => value is not null)!;

    /// <summary>Texts of at least one letter, be it a blank.</summary>
    public static IObservable<string> WhereNotEmpty(this IObservable<string?> source) => source.Where(text => !string.IsNullOrEmpty(text))!;

    public static IObservable<bool> WhereTrue(this IObservable<bool> source) => source.Where(value => value);

    public static IObservable<bool> WhereFalse(this IObservable<bool> source) => source.Where(value => !value);

    /// <summary>Completes with the first true; fails when the source ends without one.</summary>
    public static IObservable<bool> FirstTrue(this IObservable<bool> source) => source.FirstAsync(value => value);

    /// <summary>Completes with the first false; fails when the source ends without one.</summary>
    public static IObservable<bool> FirstFalse(this IObservable<bool> source) => source.FirstAsync(value => !value);

    /// <summary>Only this value; one that has other flags too is another value.</summary>
    public static IObservable<T> OfEnumType<T>(this IObservable<T> source, T compare) =>
        source.Where(value => EqualityComparer<T>.Default.Equals(compare, value));

    /// <summary>The list itself: at once, then whenever it has more, fewer or other items.</summary>
    public static IObservable<IReadOnlyReactiveCollection<T>> WhenChanged<T>(this IReadOnlyReactiveCollection<T> source) =>
        source.Counts.Select(_ => source).Merge(source.Replaced.Select(_ => source));

    /// <summary>
    /// Ticks after start to the power of the exponent in seconds, then after the next number to that power, and so on; fails
    /// with a time-out after the last.
    /// </summary>
    public static IObservable<long> ExponentialTimer(int maxBase, int exponent, int start = 0) => Enumerable
        .Range(start, maxBase + 1)
        .Select(tryCount => World.Current.After(Math.Pow(tryCount, exponent)))
        .Merge()
        .Concat(Observable.Throw<long>(new TimeoutException()));

    /// <summary>
    /// Asks the source 0, 1, 4, 11, 26 ... seconds after the subscription, while the predicate holds for what it answers.
    /// Gives the last answer.
    /// </summary>
    public static IObservable<T> RepeatWithBackOffWhen<T>(this IObservable<T> source, Func<T, bool> predicate, int maxRepeat) => Enumerable
        .Range(0, maxRepeat)
        .Select(repeat => World.Current.After((2 << repeat) - repeat - 2))
        .Merge()
        .SelectMany(_ => source)
        .TakeUntil(value => !predicate(value))
        .TakeLast(1);

    /// <summary>Lets a button do something while the source allows it, and before the source's first value.</summary>
    public static IDisposable BindToOnClick(this IButton button, IObservable<bool> sharedCanExecuteSource, Action<Unit> onClickAction)
    {
        var command = new ReactiveCommand(sharedCanExecuteSource);
        return new CompositeDisposable(command.BindTo(button), command.Subscribe(onClickAction), command);
    }
}
