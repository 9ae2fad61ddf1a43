using System.Globalization;
using Borvane.Game.Core;

namespace Borvane.Client.Services;

/// <summary>Gets the current time from the network, as this machine's clock may be wrong.</summary>
public static class ClientTimeUtility
{
    private const string DateFormat = "ddd, dd MMM yyyy HH:mm:ss 'GMT'";
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(3);

    private static long OwnTime => (long)TimeUtility.GetEpochTimeNow();

    /// <summary>
    /// Gives the seconds since 1970, from a web server, and sets the world's clock by them. Uses only that clock if there is no
    /// answer, or if the game runs offline.
    /// </summary>
    public static IObservable<long> GetTimeObservable() => ProfileLoader.GetProfile() is var profile && ProfileLoader.IsEmbedded(profile)
        ? Observable.Return(OwnTime)
        : AskTime(profile.ClockAddress);

    private static IObservable<long> AskTime(string address) => WebRequest.Head(address)
        .Do(World.Current.Clock.SetBy)
        .Select(reply => DateTime.ParseExact(
            reply.Headers["Date"], DateFormat, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal))
        .Select(time => new DateTimeOffset(time).ToUnixTimeSeconds())
        .Timeout(Patience, World.Current.Scheduler)
        .Catch((Exception _) => Observable.Return(OwnTime));
}
