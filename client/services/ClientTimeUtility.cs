using System.Globalization;
using Borvane.Game.Core;

namespace Borvane.Client.Services;

/// <summary>The time as the rest of the world has it.</summary>
public static class ClientTimeUtility
{
    private const string DateFormat = "ddd, dd MMM yyyy HH:mm:ss 'GMT'";
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(3);

    private static long OwnTime => (long)TimeUtility.GetEpochTimeNow();

    /// <summary>
    /// Seconds since 1970, from a web server that everybody reaches; from this machine where none answers, or where the game plays
    /// offline.
    /// </summary>
    public static IObservable<long> GetTimeObservable() => ProfileLoader.GetProfile() is var profile && ProfileLoader.IsEmbedded(profile)
        ? Observable.Return(OwnTime)
        : AskTime(profile.ClockAddress);

    private static IObservable<long> AskTime(string address) => WebRequest.Head(address)
        .Select(reply => DateTime.ParseExact(
            reply.Headers["Date"], DateFormat, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal))
        .Select(time => new DateTimeOffset(time).ToUnixTimeSeconds())
        .Timeout(Patience, World.Current.Scheduler)
        .Catch((Exception _) => Observable.Return(OwnTime));
}
