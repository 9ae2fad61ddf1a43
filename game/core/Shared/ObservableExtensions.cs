namespace Borvane.Game.Core;

/// <summary>Subscribes to streams and ignores their errors.</summary>
public static class ObservableExtensions
{
    private static readonly Action<Exception> IGNORE_EXCEPTION = static _ => { };

    public static IDisposable SubscribeIgnoreError<T>(this IObservable<T> source, Action<T>? onNext = null) =>
        source.Subscribe(onNext ?? Noop<T>.INSTANCE, IGNORE_EXCEPTION);

    private static class Noop<T>
    {
        public static readonly Action<T> INSTANCE = static _ => { };
    }
}
