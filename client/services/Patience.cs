namespace Borvane.Client.Services;

/// <summary>Timeouts and retries for requests.</summary>
internal static class Patience
{
    private static readonly TimeSpan Longest = TimeSpan.FromSeconds(30);

    /// <summary>Fails like any other request if there is no answer in time.</summary>
    public static IObservable<T> OrGiveUp<T>(this IObservable<T> request) => request.Timeout(
        Longest, Observable.Throw<T>(new WebRequestException($"No answer within {Longest.TotalSeconds} seconds")), World.Current.Scheduler);

    /// <summary>
    /// Repeats a failed request until it succeeds, without telling the player. For requests that run in the background.
    /// </summary>
    public static IObservable<T> UntilAnswered<T>(this IObservable<T> request, double secondsToRetry = 5) =>
        request.Catch((WebRequestException _) => World.Current.After(secondsToRetry).SelectMany(_ => request.UntilAnswered(secondsToRetry)));
}
