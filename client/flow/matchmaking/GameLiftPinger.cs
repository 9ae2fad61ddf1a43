using Borvane.Game.Core;

namespace Borvane.Client.Flow.Matchmaking;

/// <summary>Stores the player's region, and finds the one that answers fastest.</summary>
public static class GameLiftPinger
{
    public const int MAX_PING_MS = 400;
    public const string REGION_KEY = "region";

    private const string Local = "local";
    private const int LocalPing = 50;
    private const int PingCount = 3;
    private const int MostRetries = 3;

    private static readonly Setting<string> Region = new(REGION_KEY, "");

    public static string GetRegion() => Region.Value;

    public static void SetRegion(string region) => Region.Value = region;

    public static IObservable<Unit> FindBestRegion(IEnumerable<string> regions) => PingRegions(regions, PingCount).Select(answers =>
    {
        var best = "";
        var least = double.MaxValue;
        foreach (var (region, average) in answers)
        {
            World.Current.Log.Info(FormattableString.Invariant($"{region} ping: {average:F3}ms"));
            if (average < least)
            {
                best = region;
                least = average;
            }
        }

        SetRegion(best);
        return Unit.Default;
    });

    /// <summary>Emits the average ping of each region. One that never answers counts as the slowest.</summary>
    public static IObservable<IReadOnlyList<(string Region, double Average)>> PingRegions(IEnumerable<string> regions, int pingCount) => regions
        .Select(region => Enumerable.Range(0, pingCount)
            .Select(_ => World.Current.After(World.Current.Random.Range(30, 200) / 1000.0).SelectMany(_ => PingRegion(region)))
            .CombineLatest()
            .Select(pings => (region, pings.Where(ping => ping > 0).DefaultIfEmpty(MAX_PING_MS).Average())))
        .CombineLatest()
        .Select(answers => (IReadOnlyList<(string, double)>)[.. answers]);

    /// <summary>Emits the milliseconds until a reply starts, whatever its status is; -1 without one.</summary>
    public static IObservable<double> PingRegion(string region) => region == Local
        ? Observable.Return((double)LocalPing)
        : WebRequest.Head(string.Format(null, ProfileLoader.GetProfile().RegionEndpoint, region))
            .Select(reply => reply.Delay.TotalMilliseconds)
            .Catch((WebRequestException error) => error.Reply is { } reply ? Observable.Return(reply.Delay.TotalMilliseconds) : Observable.Throw<double>(error))
            .Timeout(TimeSpan.FromMilliseconds(MAX_PING_MS), World.Current.Scheduler)
            .Retry(1 + MostRetries)
            .Catch((Exception _) => Observable.Return(-1.0));
}
