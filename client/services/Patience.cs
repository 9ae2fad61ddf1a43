namespace Borvane.Client.Services;

/// <summary>How long requests wait, and how often they are made.</summary>
internal static class Patience
{
    private static readonly TimeSpan Longest = TimeSpan.FromSeconds(30);

    /// <summary>An answer that doesn't come is a failure like any other.</summary>
    public static IObservable<T> OrGiveUp<T>(this IObservable<T> request) => request.Timeout(
        Longest, Observable.Throw<T>(new WebRequestException($"No answer within {Longest.TotalSeconds} seconds")), World.Current.Scheduler);

    /// <summary>For what the player knows nothing of: asks again and again until there is an answer, without a word.</summary>
    public static IObservable<T> UntilAnswered<T>(this IObservable<T> request, double secondsToRetry = 5) =>
        request.Catch((WebRequestException _) => World.Current.After(secondsToRetry).SelectMany(_ => request.UntilAnswered(secondsToRetry)));
}
