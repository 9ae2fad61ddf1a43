using System.Reactive;
using System.Reactive.Disposables;
using System.Reactive.Linq;
using Borvane.Engine;

namespace WQZ.Utility;

/// <summary>Operators for observables that are used throughout the game.</summary>
public static partial class RxExtensions
{
    public static IObservable<T> WhereNotNull<T>(this IObservable<T?> source)
        where T : class => source.Where(value => value is not null)!;

    /// <summary>Drops null and empty texts, but not white space.</summary>
    public static IObservable<string> WhereNotEmpty(this IObservable<string?> source) => source.Where(text => !string.IsNullOrEmpty(text))!;

    public static IObservable<bool> WhereTrue(this IObservable<bool> source) => source.Where(value => value);

    public static IObservable<bool> WhereFalse(this IObservable<bool> source) => source.Where(value => !value);

    /// <summary>Completes with the first true; fails when the source ends without one.</summary>
    public static IObservable<bool> FirstTrue(this IObservable<bool> source) => source.FirstAsync(value => value);

    /// <summary>Completes with the first false; fails when the source ends without one.</summary>
    public static IObservable<bool> FirstFalse(this IObservable<bool> source) => source.FirstAsync(value => !value);

    /// <summary>Emits only values equal to this one, not those that have further flags.</summary>
    public static IObservable<T> OfEnumType<T>(this IObservable<T> source, T compare) =>
        source.Where(value => EqualityComparer<T>.Default.Equals(compare, value));

    /// <summary>Emits the collection at once, and again whenever items are added, removed or replaced.</summary>
    public static IObservable<IReadOnlyReactiveCollection<T>> WhenChanged<T>(this IReadOnlyReactiveCollection<T> source) =>
        source.Counts.Select(_ => source).Merge(source.Replaced.Select(_ => source));

    /// <summary>
    /// Emits a value after n^<paramref name="exponent"/> seconds for each n from <paramref name="start"/> to
    /// <paramref name="start"/> + <paramref name="maxBase"/>, then fails with a <see cref="TimeoutException"/>.
    /// </summary>
    public static IObservable<long> ExponentialTimer(int maxBase, int exponent, int start = 0) => Enumerable
        .Range(start, maxBase + 1)
        .Select(tryCount => World.Current.After(Math.Pow(tryCount, exponent)))
        .Merge()
        .Concat(Observable.Throw<long>(new TimeoutException()));

    /// <summary>
    /// Subscribes to the source after 0, 1, 4, 11, 26 ... seconds, as long as the predicate holds for its values. Emits the last
    /// value.
    /// </summary>
    public static IObservable<T> RepeatWithBackOffWhen<T>(this IObservable<T> source, Func<T, bool> predicate, int maxRepeat) => Enumerable
        .Range(0, maxRepeat)
        .Select(repeat => World.Current.After((2 << repeat) - repeat - 2))
        .Merge()
        .SelectMany(_ => source)
        .TakeUntil(value => !predicate(value))
        .TakeLast(1);

    /// <summary>Runs the action on each click while the source's last value is true, and before its first value.</summary>
    public static IDisposable BindToOnClick(this IButton button, IObservable<bool> sharedCanExecuteSource, Action<Unit> onClickAction)
    {
        var command = new ReactiveCommand(sharedCanExecuteSource);
        return new CompositeDisposable(command.BindTo(button), command.Subscribe(onClickAction), command);
    }
}
