namespace Borvane.Game.Core;

/// <summary>Subscriptions that end without a word when their stream fails.</summary>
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
