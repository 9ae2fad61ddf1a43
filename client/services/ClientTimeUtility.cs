using System.Globalization;
using Borvane.Game.Core;

namespace Borvane.Client.Services;

/// <summary>Gets the current time from the network, as this machine's clock may be wrong.</summary>
public static class ClientTimeUtility
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(3);

    private static long OwnTime => (long)TimeUtility.GetEpochTimeNow();

    /// <summary>
    /// Emits the seconds since 1970, from the web server that the profile names for it, and sets the world's clock by them. Uses
    /// only that clock if there is no answer, or if the game runs offline.
    /// </summary>
    public static IObservable<long> GetTimeObservable() => ProfileLoader.GetProfile() is var profile && ProfileLoader.IsEmbedded(profile)
        ? Observable.Return(OwnTime)
        : AskTime(profile.ClockAddress);

    private static IObservable<long> AskTime(string address) => WebRequest.Head(address)
        .Select(SetClock)
        .Timeout(Patience, World.Current.Scheduler)
        .Catch((Exception _) => Observable.Return(OwnTime));

    /// <summary>The server gives whole seconds, and its reply needs some time to arrive, so small differences are ignored.</summary>
    private static long SetClock(WebReply reply)
    {
        var sent = DateTimeOffset.ParseExact(reply.Headers["Date"], "R", CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal);
        var time = sent + reply.Age;
        World.Current.Clock.Set(time.UtcDateTime.AddSeconds(0.5), tolerance: TimeSpan.FromSeconds(1) + reply.Delay);
        return time.ToUnixTimeSeconds();
    }
}
