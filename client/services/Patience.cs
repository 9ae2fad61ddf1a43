namespace Borvane.Client.Services;

/// <summary>For requests of which the player knows nothing.</summary>
internal static class Patience
{
    private const double SecondsToRetry = 5;

    /// <summary>Asks again and again until there is an answer, without a word.</summary>
    public static IObservable<T> UntilAnswered<T>(this IObservable<T> request) =>
        request.Catch((WebRequestException _) => World.Current.After(SecondsToRetry).SelectMany(_ => request.UntilAnswered()));
}
