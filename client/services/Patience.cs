namespace Borvane.Client.Services;

/// <summary>For requests of which the player knows nothing.</summary>
internal static class Patience
{
    /// <summary>Asks again and again until there is an answer, without a word.</summary>
    public static IObservable<T> UntilAnswered<T>(this IObservable<T> request, double secondsToRetry = 5) =>
        request.Catch((WebRequestException _) => World.Current.After(secondsToRetry).SelectMany(_ => request.UntilAnswered(secondsToRetry)));
}
