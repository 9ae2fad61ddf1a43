using System.Reactive;
using System.Reactive.Linq;

namespace Borvane.Engine;

/// <summary>Timers and stream operators on the clock of the world in which they are subscribed.</summary>
public static class StreamOperators
{
    /// <summary>Emits one value after some seconds; after 0, at the start of the next frame.</summary>
    public static IObservable<long> After(this World world, double seconds) =>
        Observable.Timer(TimeSpan.FromSeconds(seconds), world.Scheduler);

    /// <summary>Emits a value in each period, the first after one period.</summary>
    public static IObservable<long> Every(this World world, double seconds) =>
        Observable.Interval(TimeSpan.FromSeconds(seconds), world.Scheduler);

    /// <summary>Replaces each value by <see cref="Unit"/>.</summary>
    public static IObservable<Unit> AsUnit<T>(this IObservable<T> source) => source.Select(static _ => Unit.Default);

    /// <summary>Emits a value, then drops all others for some seconds.</summary>
    public static IObservable<T> ThrottleFirst<T>(this IObservable<T> source, double seconds) => Observable.Defer(() =>
    {
        var clock = World.Current.Clock;
        var next = double.NegativeInfinity;
        return source.Where(_ =>
        {
            if (clock.Time < next)
                return false;

            next = clock.Time + seconds;
            return true;
        });
    });

    /// <summary>Each value with the one before it.</summary>
    public static IObservable<(T Previous, T Current)> Pairwise<T>(this IObservable<T> source) => source
        .Scan((Previous: default(T)!, Current: default(T)!), static (pair, value) => (pair.Current, value))
        .Skip(1);
}
